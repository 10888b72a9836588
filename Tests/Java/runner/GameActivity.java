package runner;

import android.content.Intent;

/** What shows the game, as far as the game knows. */
public final class GameActivity {
    public static final int WIDTH = 270, HEIGHT = 520;

    public void startActivity(Intent intent) {
        Calls.note(intent);
    }
}
