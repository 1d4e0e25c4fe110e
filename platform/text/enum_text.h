#pragma once

#include <QMetaEnum>
#include <QString>

/// The name of a member of a Q_ENUM or Q_ENUM_NS enumeration. A member whose name C++ keeps for itself is
/// declared with an underscore at its end (private_), which is not part of the name.
template <class Enum> QString memberText(Enum value) {
    QString name = QMetaEnum::fromType<Enum>().valueToKey(int(value));
    if (name.endsWith('_'))
        name.chop(1);
    return name;
}

/// How the log shows a value: "RoomConnectionStatus.connected".
template <class Enum> QString enumText(Enum value) {
    return QMetaEnum::fromType<Enum>().enumName() + ('.' + memberText(value));
}
