package com.tarnix.q7302;

import java.util.ArrayList;
import java.util.List;

/** The phone's activity as far as the library knows it; remembers what it was called with. */
public class GameActivity {
    static final List<String> heard = new ArrayList<>();

    static void pushMessage(String text, int seconds, int tag) {
        heard.add("pushMessage " + text + " " + seconds + " " + tag);
    }

    static void openWebView(float x, float y, float scale) {
        heard.add("openWebView " + x + " " + y + " " + scale);
    }

    static void removeWebView() {
        heard.add("removeWebView");
    }

    native void getUserInfo(Object user);

    native void paySuccess(Object payment);

    native void changeUser();

    native void logoutSeuccess();

    native void openNotice();

    native void closeLoading();

    native void closeApp();

    native void validateUpdateStrat(String url);
}
