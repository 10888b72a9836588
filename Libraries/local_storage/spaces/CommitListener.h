#pragma once

/// Somebody who keeps saved progress in memory or in an open file, and is told when downloaded progress takes its
/// place. Both calls come on the main thread. A listener hears from its construction on.
class CommitListener {
public:
    CommitListener();
    virtual ~CommitListener();
    CommitListener(const CommitListener&) = delete;
    CommitListener& operator=(const CommitListener&) = delete;

    /// Close files now.
    virtual void progressWillChange() {}

    /// When it was replaced, read it anew and forget what was not written yet; else go on as before.
    virtual void progressChanged(bool isReplaced) = 0;

    static void tellBefore();
    static void tellAfter(bool isReplaced);
};
