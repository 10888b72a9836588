#pragma once

namespace HollixSDK {

/// Gives the progress sync the two halves of the player's progress: the synchronised storage spaces, and the host's
/// settings files. A download puts both aside.
class BaseDataSaver {
public:
    /// The first call registers them.
    static BaseDataSaver* getInstance();
    ~BaseDataSaver();

    /// Whether storage spaces wait for their commit. Without them a snapshot is nobody's progress.
    static bool isProgressStaged();

private:
    BaseDataSaver();
};

/// Moves the settings files that a download has put aside into their place. False when nothing was put aside, the host
/// isn't ready, or a file can't be moved.
bool processAndroidSP();

}  // namespace HollixSDK
