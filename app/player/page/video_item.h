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
