#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

/// Loads pictures before they are needed: the essential ones behind the load view, the others after it.
class ResLoadController {
public:
    using Callback = std::function<void()>;
    using Files = std::vector<std::string>;

    static ResLoadController* getInstance();
    static void destroyInstance();

    /// Appends the files of this group and language to both lists. A new instance has done so.
    void _init();
    const Files& getEssentialResList() const { return _essential->files; }
    const Files& getUnessentialResList() const { return _unessential->files; }

    /// `done` comes when all files have answered, missing ones too; at once when that is over.
    void loadEssentialResAsync(const Callback& done) { load(_essential, done); }
    void loadUnessentialResAsync(const Callback& done) { load(_unessential, done); }

private:
    struct Batch {
        Files files;
        std::vector<Callback> waiters;
        bool isLoading = false;
        bool isLoaded = false;
    };

    ResLoadController() { _init(); }
    void _initEssentialResList();
    void _initUnessentialResList();
    static void load(const std::shared_ptr<Batch>& batch, const Callback& done);
    static void _startLoadResAsync(const Files& files, const Callback& done);

    static inline ResLoadController* _instance = nullptr;

    const std::shared_ptr<Batch> _essential = std::make_shared<Batch>(), _unessential = std::make_shared<Batch>();
};
