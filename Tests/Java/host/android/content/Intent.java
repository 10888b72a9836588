package android.content;

import java.util.Map;
import java.util.TreeMap;

import runner.Calls;

/** A wish to another app, as far as the share sheet needs one. It reads as what it was told. */
public final class Intent {
    private final String action;
    private final Map<String, String> extras = new TreeMap<>();
    private String type = "";

    public Intent(String action) {
        this.action = action;
    }

    public Intent setType(String type) {
        this.type = type;
        return this;
    }

    public Intent putExtra(String key, String value) {
        extras.put(key, value);
        return this;
    }

    public static Intent createChooser(Intent target, CharSequence title) {
        return Calls.answer(new Intent("chooser").putExtra(title.toString(), target.toString()), title);
    }

    @Override
    public String toString() {
        return action + (type.isEmpty() ? "" : " " + type) + " " + extras;
    }
}
