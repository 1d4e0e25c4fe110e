#pragma once

#include "platform/mpv/mpv_handle.h"
#include "platform/mpv/mpv_video_item.h"

#include <QQmlEngine>

/// The picture, for QML.
struct ForeignMpvVideoItem {
    Q_GADGET
    QML_FOREIGN(MpvVideoItem)
    QML_NAMED_ELEMENT(MpvVideoItem)
};

/// What it shows. Screens only pass it on.
struct ForeignMpvHandle {
    Q_GADGET
    QML_FOREIGN(MpvHandle)
    QML_ANONYMOUS
};
