#pragma once

#include <QString>

/// What one person stores, others have to look at: their clients wait for a text until it is laid out, and
/// open an address without asking.

/// An http or https address. Any other becomes nothing: it could name a file or a device of whoever sees it.
QString webAddressIn(const QString& text);

/// The text itself; refuses one that is longer, with `name` for what it is.
QString shownText(const QString& text, qsizetype most, const QString& name);
