#pragma once

#include "platform/mpv/mpv_handle.h"

/// What every player is made with, and on top of it what one of them needs.
MpvHandle::Options playerOptions(const MpvHandle::Options& more);
/// What the library that reads media is always told, as mpv's "demuxer-lavf-o".
QByteArray demuxerOptions();
