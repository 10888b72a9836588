package runner;

import com.facebook.appevents.a.AdJniHelper;
import common.CallNative;
import org.engine.cpp.Engine;

/**
 * One thread asks for a house ad without pause, while the game takes list after list. Arguments: library, assets, data
 * folder, the ads' position, and ids of ads. The servers list the one ad whose id the device bears.
 */
public final class AskForAds {
    private static final int PATIENCE = 30_000;  // frames, which here wait for no server
    private static volatile boolean hasAd, isDone;

    public static void main(String[] arguments) throws Exception {
        System.load(arguments[0]);
        Engine.start(new GameActivity(), arguments[1], arguments[2], GameActivity.WIDTH, GameActivity.HEIGHT);
        Thread asker = new Thread(() -> {
            while (!isDone) hasAd = CallNative.nativeIsHasHollixInterstitialAd(arguments[3]);
        });
        asker.setDaemon(true);
        asker.start();

        AdJniHelper.nativeUpdateGDPRConsent();
        Play.frames(10);  // until the units are registered
        for (int i = 4; i < arguments.length; ++i) {
            expectAfterList(arguments[i], true);
            expectAfterList("none", false);
        }
        isDone = true;
        asker.join();
        Engine.end();
    }

    private static void expectAfterList(String deviceId, boolean expected) {
        CallNative.nativeHollixRequestInterstitialAdMapCallback(deviceId);
        for (int frames = 0; hasAd != expected; ++frames) {
            if (frames == PATIENCE) throw new AssertionError("The list for " + deviceId + " changed no answer.");
            Play.frames(1);
        }
    }
}
