/*
 * Decides whether a text may be sent, by three independent tests of which one is enough to refuse
 * it.
 */
#include "app/social/messaging/message_filter.h"

#include <algorithm>

namespace {

// Found anywhere in a text, so "滚" also refuses "滚动".
constexpr const char16_t* refusedWords[] = {u"傻逼", u"草你妈", u"去死", u"滚",   u"蠢货", u"白痴",
                                            u"弱智", u"垃圾",   u"废物", u"贱人", u"婊子", u"操你",
                                            u"妈的", u"他妈的", u"日你", u"梯子", u"翻墙", u"外网"};
constexpr qsizetype longestQuietText = 5;
constexpr int longestRun = 20;

} // namespace

bool isInappropriateMessage(const QString& text) {
    const bool hasWord = std::any_of(std::begin(refusedWords), std::end(refusedWords),
                                     [&](const char16_t* word) { return text.contains(QStringView(word)); });
    const bool hasCapital =
        std::any_of(text.begin(), text.end(), [](QChar letter) { return letter >= u'A' && letter <= u'Z'; });
    // "HELLO" passes with 5 characters, "HELLO!" does not. Digits and Chinese equal their own
    // upper case, so a capital is required as well.
    const bool isShouted = text.size() > longestQuietText && hasCapital && text == text.toUpper();
    return hasWord || isShouted || hasLongCharacterRun(text);
}

bool hasLongCharacterRun(const QString& text) {
    int run = 0;
    for (qsizetype place = 0; place < text.size(); ++place) {
        // "aab" counts 1, 2, 1; a run of 21 is the first to be refused.
        run = place > 0 && text[place] == text[place - 1] ? run + 1 : 1;
        if (run > longestRun)
            return true;
    }
    return false;
}
