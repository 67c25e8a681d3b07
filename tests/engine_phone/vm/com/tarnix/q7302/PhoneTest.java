package com.tarnix.q7302;

import java.util.List;

/** Loads the phone's library as the activity does, calls all its exports and compares what comes back. */
public class PhoneTest {
    static final String TEXT = "上仙 \uD83D\uDE00 e\u0301\0.";

    static class User {
        String token = TEXT;
        String userId = "7";
        String channelId; // null: the game's value stays
        int channelAction = 5; // no text
    }

    static class Payment {
        String markMsg = "mark-1";
    }

    // In the helper: the activity's part, and the channel's when it asks the player whether he wants to leave.
    static native void runMain(String library);

    static native void pause();

    static native void destroy();

    static native void leaveQuestionsOpen(boolean open);

    // Counts the game's frames, lets the game call Java.
    static native void watchGame();

    static native int framesRun();

    static native void callFromGame();

    // The same without a game: registers what the exports do, runs a frame, calls Java from the main thread or another one.
    static native void answerByHand();

    static native void frame();

    static native void callJava(boolean onOwnThread);

    static int failures = 0;

    static void awaitFrames(int count) throws InterruptedException {
        int until = framesRun() + count;
        for (int i = 0; i < 2000 && framesRun() < until; ++i) Thread.sleep(10);
        if (framesRun() < until) throw new AssertionError("the game doesn't run");
    }

    static void expect(String what, String... lines) {
        if (!GameActivity.heard.equals(List.of(lines))) {
            System.out.println(what + "\n  expected " + List.of(lines) + "\n  heard    " + GameActivity.heard);
            ++failures;
        }
        GameActivity.heard.clear();
    }

    // The real game runs on a thread of the activity's.
    static Thread open(Runnable start) throws InterruptedException {
        watchGame();
        Thread drawing = new Thread(start);
        drawing.start();
        awaitFrames(5);
        return drawing;
    }

    static void end(GameActivity activity, Thread drawing) throws InterruptedException {
        drawing.join(20000);
        if (drawing.isAlive()) throw new AssertionError("the game doesn't end");
        activity.closeApp(); // the activity goes, too; the next game isn't meant
    }

    public static void main(String[] arguments) throws Exception {
        String dataFolder = arguments[0], running = "pushMessage running in " + dataFolder + "/ 1024 768";
        for (int i = 1; i < arguments.length; ++i) System.load(arguments[i]);

        GameRenderer renderer = new GameRenderer();
        GameActivity activity = new GameActivity();
        Thread drawing = open(() -> renderer.start(1024, 768, dataFolder));
        renderer.start(1024, 768, dataFolder); // the context was lost
        awaitFrames(5);
        expect("game", running, "pushMessage context lost 0 0");

        JniTool.address = "02:11";
        activity.getUserInfo(new User());
        activity.paySuccess(new Payment());
        activity.paySuccess(null);
        activity.changeUser();
        activity.openNotice();
        activity.closeLoading();
        activity.validateUpdateStrat("http://127.0.0.1/");
        callFromGame();
        activity.logoutSeuccess();
        awaitFrames(5);
        expect("the game's exports", "pushMessage enterGame " + TEXT + " 7 - - 0 0", "pushMessage notice 0 0",
            "pushMessage loaded 0 0", "pushMessage update http://127.0.0.1/ 0 0",
            "pushMessage 免费抽卡时间到了哦！ 600 5", "pushMessage 02:11 0 0", "pushMessage verify mark-1 0 0",
            "pushMessage login scene 0 0");

        activity.closeApp();
        end(activity, drawing);

        // The process has stayed, and the player opens the game again, now through the window library's activity. The
        // phone destroys it while the channel asks whether he wants to leave, then in the background, where nobody has
        // asked him yet. Then he comes back.
        for (String end : new String[] {"asked", "paused", "closed"}) {
            drawing = open(() -> runMain(arguments[1]));
            activity.openNotice();
            awaitFrames(5);
            expect("the game of the library's activity", running, "pushMessage notice 0 0");
            leaveQuestionsOpen(end.equals("asked"));
            if (end.equals("paused")) {
                pause();
                Thread.sleep(100);
            }
            activity.closeApp();
            if (end.equals("asked")) awaitFrames(5);
            if (!end.equals("closed")) destroy();
            end(activity, drawing);
        }
        answerByHand();

        Thread other = new Thread(() -> {
            activity.getUserInfo(new User());
            activity.getUserInfo(null);
            activity.paySuccess(new Payment());
            activity.validateUpdateStrat("http://127.0.0.1/a?b=" + TEXT);
            activity.changeUser();
            activity.logoutSeuccess();
            activity.openNotice();
            activity.closeLoading();
        });
        other.start();
        other.join();
        expect("before the frame");
        frame();
        expect("exports", "pushMessage getUserInfo token=" + TEXT + " userId=7 0 0", "pushMessage getUserInfo 0 0",
            "pushMessage paySuccess markMsg=mark-1 0 0",
            "pushMessage validateUpdateStrat url=http://127.0.0.1/a?b=" + TEXT + " 0 0", "pushMessage changeUser 0 0",
            "pushMessage logoutSeuccess 0 0", "pushMessage openNotice 0 0", "pushMessage closeLoading 0 0");

        for (boolean onOwnThread : new boolean[] {false, true}) {
            JniTool.address = TEXT;
            callJava(onOwnThread);
            JniTool.address = null;
            callJava(onOwnThread);
            expect("calls to Java", "openWebView 1.5 -2.0 0.5", "removeWebView", "pushMessage " + TEXT + " 1 1",
                "openWebView 1.5 -2.0 0.5", "removeWebView", "pushMessage none 1 1");
        }
        System.exit(failures == 0 ? 0 : 1);
    }
}
