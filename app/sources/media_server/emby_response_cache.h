#pragma once

#include "platform/clock/clock.h"
#include "platform/preferences/preferences.h"

/// What a media server has answered lately, in memory and in a file of its own, so that its home page is
/// there at once. It holds the answers for one account only.
class EmbyResponseCache {
public:
    EmbyResponseCache(const QString& file, const Clock& clock)
        : file_(file)
        , clock_(clock) {}

    /// Forgets everything when that is another account than the last one.
    void belongTo(const QString& account);
    /// None when there is none, or an older one.
    std::optional<Json> read(const QString& key, milliseconds mostAge);
    void store(const QString& key, const Json& list);
    void remove(const QString& key);
    void clear();

private:
    struct Entry {
        Json data;
        QDateTime time;
    };
    std::optional<Entry> load(const QString& key);

    Preferences file_;
    const Clock& clock_;
    std::map<QString, Entry> memory_;
};
