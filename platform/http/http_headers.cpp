#include "platform/http/http_headers.h"

#include "platform/async/failure.h"

#include <QRegularExpression>

#include <algorithm>

namespace {

auto isNamed(const QString& name) {
    return
        [&name](const HttpHeaders::Line& line) { return line.first.compare(name, Qt::CaseInsensitive) == 0; };
}

/// A line break inside a value would let whoever chose it write further headers.
void checkLine(const QString& name, const QString& value) {
    static const QRegularExpression lineEnd("[\\r\\n\\x00]");
    if (!HttpHeaders::isName(name) || value.contains(lineEnd))
        throw Failure(QStringLiteral("请求头无效: ") + name.simplified());
}

} // namespace

HttpHeaders::HttpHeaders(std::initializer_list<Line> lines) {
    for (const auto& [name, value] : lines)
        add(name, value);
}

bool HttpHeaders::isName(const QString& text) {
    static const QRegularExpression form("\\A[!#$%&'*+.^_`|~0-9A-Za-z-]+\\z");
    return form.match(text).hasMatch();
}

bool HttpHeaders::contains(const QString& name) const {
    return std::any_of(lines_.begin(), lines_.end(), isNamed(name));
}

QString HttpHeaders::value(const QString& name) const {
    const auto line = std::find_if(lines_.begin(), lines_.end(), isNamed(name));
    return line == lines_.end() ? QString() : line->second;
}

void HttpHeaders::set(const QString& name, const QString& value) {
    checkLine(name, value);
    const auto line = std::find_if(lines_.begin(), lines_.end(), isNamed(name));
    if (line == lines_.end()) {
        lines_.emplace_back(name, value);
        return;
    }
    line->second = value;
    lines_.erase(std::remove_if(line + 1, lines_.end(), isNamed(name)), lines_.end());
}

void HttpHeaders::add(const QString& name, const QString& value) {
    checkLine(name, value);
    lines_.emplace_back(name, value);
}

void HttpHeaders::remove(const QString& name) { std::erase_if(lines_, isNamed(name)); }
