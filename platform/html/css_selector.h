#pragma once

#include "platform/html/selector_effort.h"

#include <QString>

#include <functional>
#include <vector>

struct _xmlNode;

/// A CSS selector: names, "#id", ".class", attributes with all their comparisons, the four combinators,
/// lists, and the pseudo-classes that tell by place (":first-child", ":nth-child(2n+1)", ":last-of-type"…),
/// ":empty" and ":not(…)".
class CssSelector {
public:
    /// Throws a Failure when it is invalid.
    explicit CssSelector(const QString& text);

    bool matches(_xmlNode* element, SelectorEffort& effort) const;

private:
    friend class CssReader;

    using Test = std::function<bool(_xmlNode*, SelectorEffort&)>;
    /// "li.film:first-child", and how it hangs on the one before: ' ', '>', '+', '~', or 0 for the first.
    struct Step {
        char link = 0;
        std::vector<Test> tests;
    };
    using Steps = std::vector<Step>;

    CssSelector() = default;
    static bool matchesSteps(const Steps& steps, size_t last, _xmlNode* element, SelectorEffort& effort);

    std::vector<Steps> choices_;
};
