#pragma once

#include <QString>

#include <functional>
#include <vector>

struct _xmlNode;

/// How many nodes may still be looked at. Selectors and pages come from strangers, and together they can ask
/// for more than anybody waits for: take() throws a Failure then.
class SelectorEffort {
public:
    void take() {
        if (--left_ < 0)
            giveUp();
    }

private:
    [[noreturn]] static void giveUp();
    int left_ = 50'000'000;
};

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
