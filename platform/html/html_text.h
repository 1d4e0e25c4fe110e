#pragma once

#include <QString>

/// The text of a web page in its own charset: that of the reply's "Content-Type", else the one that the page
/// names itself, else UTF-8. Broken characters cost only themselves.
QString htmlText(const QByteArray& body, const QString& contentType = {});
