package runner;

import android.content.Intent;

/** What shows the game, as far as the game knows. */
public final class GameActivity {
    public static final int WIDTH = 270, HEIGHT = 520;

    private static Runnable game;
    private static boolean hasEnded;

    /** Plays the game as SDL's activity does: by the library's {@code SDL_main}, on a thread of its own. */
    static void launch(String library, String sdl, Runnable game) {
        System.load(sdl);
        GameActivity.game = game;
        Calls.onAnotherThread(() -> runMain(library));
        if (!hasEnded) throw new AssertionError("The game has not come to its end.");
    }

    /** Hands over to the library. */
    private static native void runMain(String library);

    public static void play() {
        try {
            game.run();
            hasEnded = true;
        } catch (Throwable problem) {
            problem.printStackTrace();
        }
    }

    public void startActivity(Intent intent) {
        Calls.note(intent);
    }
}
