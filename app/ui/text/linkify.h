#pragma once

#include <QString>

/// Makes bare web addresses and the client's own links in a Markdown text into links. What is a link
/// already, and what stands in code, is left as it is.
QString linkifyText(const QString& markdown);
