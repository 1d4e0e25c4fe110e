#pragma once

#include "platform/preferences/preferences.h"

#include <type_traits>

/// One value of a store of settings: the key it lies under and what it is now.
template <class T> struct Setting {
    Setting(const Preferences& preferences, const char* key, T byDefault)
        : key(QLatin1String(key))
        , value(std::move(byDefault)) {
        if constexpr (std::is_same_v<T, bool>)
            value = preferences.boolean(this->key).value_or(value);
        else if constexpr (std::is_same_v<T, QString>)
            value = preferences.text(this->key).value_or(value);
        else
            value = T(preferences.integer(this->key).value_or(qint64(value)));
    }

    QString key;
    T value;
};

/// The settings of a store, as a table in its class. Each line gives C++ and QML the value, a setter and a
/// place in the preferences, which are read when the store is made and written at each change:
///
///     SETTING(bool, lowMemoryMode, setLowMemoryMode, "low_memory_mode", false)
///
/// The class has a member `preferences_` above the table and the signal changed().
#define SETTING(Type, name, setName, storedAs, byDefault)                                                    \
    Q_PROPERTY(Type name READ name WRITE setName NOTIFY changed)                                             \
public:                                                                                                      \
    Q_INVOKABLE void setName(const Type& value) {                                                            \
        if (value == name##_.value)                                                                          \
            return;                                                                                          \
        name##_.value = value;                                                                               \
        preferences_.set(name##_.key, value);                                                                \
        emit changed();                                                                                      \
    }                                                                                                        \
    FIXED_SETTING(Type, name, storedAs, byDefault)

/// One that nothing changes yet.
#define FIXED_SETTING(Type, name, storedAs, byDefault)                                                       \
public:                                                                                                      \
    const Type& name() const { return name##_.value; }                                                       \
                                                                                                             \
private:                                                                                                     \
    Setting<Type> name##_{preferences_, storedAs, byDefault};
