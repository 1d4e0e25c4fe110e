#pragma once

#include "platform/async/failure.h"

/// Links to shares as people send them: often inside a longer message that also holds the pass code. Parsing
/// fails with a Failure when the text holds no link of that drive. A pass code that is given wins over one in
/// the text.

struct Pan115ShareRef {
    QString shareCode;
    QString receiveCode;

    bool operator==(const Pan115ShareRef&) const = default;
};
struct TianyiShareRef {
    QString shareCode;
    QString accessCode;

    bool operator==(const TianyiShareRef&) const = default;
};
struct Pan123ShareRef {
    QString shareKey;
    QString passcode;

    bool operator==(const Pan123ShareRef&) const = default;
};

Pan115ShareRef parsePan115ShareLink(const QString& text, const QString& passcode = {});
TianyiShareRef parseTianyiShareLink(const QString& text, const QString& passcode = {});
Pan123ShareRef parsePan123ShareLink(const QString& text, const QString& passcode = {});

bool isPan115ShareLink(const QString& text);
bool isTianyiShareLink(const QString& text);
bool isPan123ShareLink(const QString& text);
