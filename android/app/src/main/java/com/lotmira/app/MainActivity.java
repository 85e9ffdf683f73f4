package com.lotmira.app;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
