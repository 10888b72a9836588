#pragma once

namespace db {

enum LOG_EVENT_TYPE : int { LOG_EVENT_GT_LOGIN = 101 };

/// When a new player did what. A launch that finds 2,000 events, or comes after the 90th day, adds no more.
class LocalEventLogDB {
public:
    static LocalEventLogDB* getInstance();

    void recordEventLog(LOG_EVENT_TYPE type) const;
    /// The games up to and including this second.
    int countGTLogin(int time) const;

private:
    LocalEventLogDB();
    void _checkIsFull();

    bool _isFull = false;
};

}  // namespace db
