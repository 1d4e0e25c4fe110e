/*
 * Tests reviews from the text helpers up to whole pages, against a test service with demo data.
 * The fixture signs a demo user in, and find() gives tests the same shared Review objects that the
 * pages show. Faults are set with breakNext just before the request they should hit, so the order
 * of the calls matters. The later tests build QML views in a window and drive them with key
 * presses.
 */
#include "app/core/notices.h"
#include "app/social/reviews/review_comments_sheet.h"
#include "app/social/reviews/review_composer_page.h"
#include "app/social/reviews/review_text.h"
#include "app/social/reviews/reviews.h"
#include "app/social/reviews/reviews_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {

// The order of the members matters: the client needs the service's origin, and `reviews` lives in
// the client's context.
struct ReviewsTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addReviews}};
    Reviews& reviews = client.context.get<Reviews>();

    ReviewsTest() { waitFor(client.session.login("demo", "kivora-demo")); }
    ~ReviewsTest() override { client.navigator.closeAll(); }

    // Loads the feed anew on each call, which counts as a request to "/api/reviews" and refreshes
    // the objects that pages already hold.
    Review* find(const QString& title) {
        for (Review* review : waitFor(reviews.loadFeed()))
            if (review->title() == title)
                return review;
        return nullptr;
    }
    static bool isLoaded(PagedListModel* list) {
        list->loadMore();
        return waitUntil([list] { return list->isAtEnd() && !list->isLoading(); });
    }
};

} // namespace

TEST(ReviewText, IsPreviewedAndCutAtItsPictures) {
    // 140 letters on a single line still fit without a preview, while five very short lines do
    // not.
    EXPECT_FALSE(needsPreview(QString(140, 'a')));
    EXPECT_TRUE(needsPreview("a\nb\nc\nd\ne"));
    // A picture leaves a placeholder, a link leaves its label, and line breaks become spaces. Lone
    // asterisks go too, but the spaces around them stay, hence the double spaces in the last case.
    const std::pair<const char*, const char*> cases[] = {
        {"![海报](a.jpg) **好看** 的 [链接](b)", "[图片]  好看 的 链接"},
        {"# 标题\n\n> 引用\n- 条目", "标题 引用 条目"},
        {"a * b * c", "a  b  c"}};
    for (const auto& [markdown, preview] : cases)
        EXPECT_EQ(stripMarkdownForPreview(markdown), preview) << markdown;
    // The parts are the text before, the https picture and one for all that follows. The file:
    // address makes no picture part of its own, or there would be four.
    const QVariantList parts =
        partsOfReview("前\n![图片](https://a.example/1.jpg)\n![x](file:///etc/passwd) 后");
    ASSERT_EQ(parts.size(), 3);
    EXPECT_EQ(parts[1].toMap()["picture"], "https://a.example/1.jpg");
}

TEST(ReviewText, IsEditedWhereTheCaretStands) {
    const auto is = [](const EditedReview& edited, const char* text, int caret) {
        EXPECT_EQ(edited.text, text);
        EXPECT_EQ(edited.caret, caret) << text;
    };
    // Anchor and caret are both -1 here, as in a field that never had the caret; the markers still
    // go in, with the caret between them.
    is(wrapSelection({""}, "*"), "**", 1);
    // The selection runs backwards, from 5 to 3. The caret ends behind the closing marker: 3 + 2
    // for the marker + 2 letters + 2 = 9.
    is(wrapSelection({"ab cd", 5, 3}, "**"), "ab **cd**", 9);
    // The caret stands inside the second line, which starts at 3. The prefix goes in there and
    // moves the caret by its own length, from 4 to 7.
    is(insertLinePrefix({"ab\ncd", 4, 4}, "## "), "ab\n## cd", 7);
    is(insertLinePrefix({"ab", 0, 0}, "> "), "> ab", 2);
}

// The family is five code points held together by joiners, yet counts as one; with the space and
// the last character that makes 3.
TEST(ReviewComment, IsCountedAsAPersonDoes) { EXPECT_EQ(characterCount("👩‍👩‍👧 好"), 3); }

TEST_F(ReviewsTest, TheFeedIsFilteredWithoutAskingAgain) {
    const auto page = client.create<ReviewsPage>("Kivora.Reviews");
    ASSERT_TRUE(isLoaded(page->reviews()));
    const int all = page->reviews()->count();
    page->changeFilter("friendsOnly");
    ASSERT_TRUE(waitUntil([&] { return page->reviews()->count() < all; }));
    EXPECT_GT(page->reviews()->count(), 0);
    // Has to be checked before find(), which asks for the feed itself.
    EXPECT_EQ(service.requestCount("/api/reviews"), 1);
    Review* mine = find("只写给自己的一条");
    ASSERT_TRUE(mine);
    waitFor(reviews.remove(mine));
    // The page is told by the removed signal, without a refresh; -1 means that the list has no
    // such row.
    EXPECT_EQ(page->reviews()->rowOf(mine->key()), -1);
}

TEST_F(ReviewsTest, ALikeShowsAtOnceAndIsTakenBackWhenItIsRefused) {
    Review* review = find("湖上的夜晚");
    ASSERT_TRUE(review);
    const int before = review->likeCount();
    const bool wasLiked = review->isLiked();
    // Breaks one request only, so the second switchLike further down gets through.
    service.breakNext({.path = "/api/reviews/" + review->key() + "/like", .status = 500});
    const Task<> liking = reviews.switchLike(review);
    // The task has run up to its request by now, so the guessed count can be seen before the
    // refusal arrives.
    EXPECT_NE(review->likeCount(), before);
    waitFor(liking);
    EXPECT_EQ(review->likeCount(), before);
    // The refusal carries no detail of its own, so the message falls back to the status.
    EXPECT_EQ(client.notices.text(), "操作失败（500）");
    waitFor(reviews.switchLike(review));
    EXPECT_NE(review->isLiked(), wasLiked);
}

TEST_F(ReviewsTest, CommentsAreCountedWhateverFails) {
    Review* review = find("湖上的夜晚");
    ASSERT_EQ(review->commentCount(), 3);
    const auto page = client.create<ReviewCommentsSheet>("Kivora.Reviews");
    page->setProperty("review", QVariant::fromValue(review));
    // The list fails to load and stays empty while the review still knows of its 3 comments. The
    // new total must build on that number: 3 + 1 = 4, where counting the empty list would give 1.
    service.breakNext({.path = "/api/reviews/" + review->key() + "/comments", .status = 500});
    page->comments()->loadMore();
    ASSERT_TRUE(waitUntil([&] { return page->comments()->errorText() != ""; }));
    page->setText(" 好看 ");
    waitFor(page->sendComment());
    EXPECT_EQ(review->commentCount(), 4) << "not 1";
    ASSERT_TRUE(isLoaded(page->comments()));
    EXPECT_EQ(page->comments()->count(), 4);
    // 501 families are cut to 500 as a person counts them, though each takes up several code
    // units.
    page->setText(QString("👩‍👩‍👧").repeated(501));
    EXPECT_EQ(characterCount(page->text()), 500);
    EXPECT_EQ(page->lengthNote(), "500 / 500");
}

// A lost reply leaves the sender unsure whether the service has stored the text. Sending again
// must not make a second comment or review, while the same words said anew on purpose must.
TEST_F(ReviewsTest, WhatGotNoAnswerIsNotSentTwice) {
    Review* review = find("湖上的夜晚");
    const auto sheet = client.create<ReviewCommentsSheet>("Kivora.Reviews");
    sheet->setProperty("review", QVariant::fromValue(review));
    const ServiceFault lostReply{.path = "/api/reviews/" + review->key() + "/comments", .loseReply = true};
    const auto say = [&](const char* text) {
        sheet->setText(text);
        waitFor(sheet->sendComment());
        // The field is emptied only when the comment went through, so an empty text stands for
        // success.
        return sheet->text().isEmpty();
    };
    EXPECT_TRUE(say("哈哈"));
    service.breakNext(lostReply);
    EXPECT_FALSE(say("哈哈")) << "people do say it twice";
    EXPECT_TRUE(say("哈哈"));
    // 3 from the demo data, the first 哈哈, and the second one, which took two attempts: 5. A retry
    // taken for a new comment would make 6.
    EXPECT_EQ(review->commentCount(), 5);
    ASSERT_TRUE(isLoaded(sheet->comments()));
    EXPECT_EQ(sheet->comments()->count(), 5);

    const auto page = client.create("import Kivora.Reviews\nReviewComposerPage { property var answer; "
                                    "title: '新片'; content: '好看'; onCloseRequested: a => answer = a }");
    auto* composer = qobject_cast<ReviewComposerPage*>(page.get());
    // Waits until publishing stops or the page asks to be closed with an answer; only the answer
    // counts as success.
    const auto publish = [&] {
        composer->publish();
        return waitUntil([&] { return !composer->isPublishing() || page->property("answer").isValid(); }) &&
               page->property("answer").isValid();
    };
    service.breakNext({.path = "/api/reviews", .method = "POST", .loseReply = true});
    EXPECT_FALSE(publish());
    // The text changes between the two attempts. There must still be one review in the end, and it
    // must hold the later text.
    composer->setProperty("content", "很好看");
    EXPECT_TRUE(publish());
    const auto all = waitFor(reviews.loadFeed());
    EXPECT_EQ(std::ranges::count(all, QString("新片"), &Review::title), 1);
    EXPECT_EQ(find("新片")->content(), "很好看");
}

TEST_F(ReviewsTest, AnEditKeepsWhatThePageDoesNotShow) {
    Review* review = find("沙漠列车，二刷");
    // The title of the film is set on the object alone, and the composer has no field for it here.
    // It must still be in the record after the edit.
    review->update({{"movie_title", "沙漠列车"}});
    const auto page = client.create("import Kivora.Reviews\nReviewComposerPage { property var answer; "
                                    "onCloseRequested: a => answer = a }");
    auto* composer = qobject_cast<ReviewComposerPage*>(page.get());
    ASSERT_TRUE(composer);
    EXPECT_FALSE(composer->canPublish());
    composer->setProperty("review", QVariant::fromValue(review));
    composer->setProperty("title", "三刷");
    composer->setProperty("content", "还是好看");
    composer->setProperty("visibility", "friends");
    composer->publish();
    ASSERT_TRUE(waitUntil([&] { return page->property("answer").isValid(); }));
    const Review* changed = find("三刷");
    ASSERT_TRUE(changed);
    // The reloaded feed updates the object of the same id, so the pointer is the one from before
    // the edit.
    EXPECT_EQ(changed, review);
    EXPECT_EQ(textAt(changed->record(), "movie_title"), "沙漠列车");
    EXPECT_EQ(changed->visibilityName(), "friends");
}

TEST_F(ReviewsTest, WhatWasWrittenOutlivesItsSessionForItsWriterAlone) {
    QQmlComponent component(&client.engine);
    component.setData("import Kivora.Reviews\nReviewComposerPageView {}", {});
    std::unique_ptr<QObject> view;
    ReviewComposerPage* composer = nullptr;
    // Shows the route and builds its view by hand, as there is no host here. reset() destroys the
    // view of the call before, and the returned content is whatever draft was found.
    const auto open = [&](const QString& title = {}) {
        client.navigator.show("ReviewComposerPage");
        view.reset(component.createWithInitialProperties(
            {{"route", QVariant::fromValue(client.navigator.top())}, {"initialTitle", title}}));
        composer = view->findChild<ReviewComposerPage*>();
        // What is found comes a moment after the page.
        QCoreApplication::processEvents();
        return composer->property("content").toString();
    };
    const QString film = "影评：《湖上的夜晚》";
    EXPECT_EQ(open(film), "");
    composer->setProperty("content", "很长\n很长");
    composer->setProperty("visibility", "friends");
    // The session ends while the page is open, without the writer having closed it; the draft has
    // to survive that.
    waitFor(client.session.clearLocalSession());

    waitFor(client.session.login("xiaoyu", "kivora-demo"));
    EXPECT_EQ(open(film), "") << "it is not hers";
    client.navigator.closeAll();

    waitFor(client.session.login("demo", "kivora-demo"));
    // Asking about another film must neither show the draft nor destroy it: the next open(),
    // without a title, still finds it.
    EXPECT_EQ(open("影评：《沙漠列车》"), "") << "it is about another film";
    client.navigator.closeAll();
    EXPECT_EQ(open(), "很长\n很长") << "whichever way one comes";
    EXPECT_EQ(composer->property("title"), film);
    EXPECT_EQ(composer->property("visibility"), "friends");
    client.navigator.closeAll();
    EXPECT_EQ(open(film), "很长\n很长");
    // Closing the page itself gives the draft up, unlike closeAll() above, after which it was
    // still there.
    client.navigator.top()->close();
    EXPECT_EQ(open(film), "") << "its writer has left it";
}

TEST_F(ReviewsTest, WhoComesBackFromAReviewFindsTheListWhereItWas) {
    // The list needs a real window and host, since its height comes from the layout.
    const auto holder = client.create("Window { width: 900; height: 700; visible: true\n"
                                      "property Item list: host.topPage?.scroller ?? null\n"
                                      "NavigationHost { id: host; anchors.fill: parent; root: Item {} } }");
    client.navigator.show("ReviewsPage");
    auto* list = holder->property("list").value<QQuickItem*>();
    ASSERT_TRUE(list);
    ASSERT_TRUE(waitUntil([&] { return list->property("count").toInt() > 2; }));
    const double height = list->height();
    client.navigator.show("ReviewCommentsSheet", {{"review", QVariant::fromValue(find("湖上的夜晚"))}});
    // The height is compared only once the list is hidden behind the sheet, which is when a wrong
    // layout could change it.
    EXPECT_TRUE(waitUntil([&] { return !list->isVisible(); }));
    EXPECT_EQ(list->height(), height) << "one that grows moves its rows";
}

TEST_F(ReviewsTest, TheKeyboardStaysWhereOneTypes) {
    const auto holder =
        client.create("import QtQuick\nWindow { width: 900; height: 700; visible: true\n"
                      "NavigationHost { anchors.fill: parent; focus: true; root: Item {} } }");
    auto* window = qobject_cast<QQuickWindow*>(holder.get());
    ASSERT_TRUE(window);
    window->requestActivate();
    // Key presses reach the focused item only in an active window.
    ASSERT_TRUE(QTest::qWaitForWindowActive(window));
    const auto typed = [&] { return window->activeFocusItem()->property("text").toString(); };
    const auto type = [&](const char* letters) {
        while (*letters)
            QTest::keyClick(window, *letters++);
    };

    // Finds a control as a keyboard user does, by its placeholder or label. It gives up after 30
    // presses, so a control that Tab cannot reach fails the test instead of hanging it.
    const auto tabTo = [&](const QString& name) {
        const auto isReached = [&] {
            const QQuickItem* item = window->activeFocusItem();
            return item && (item->property("placeholderText") == name || item->property("text") == name);
        };
        for (int presses = 0; presses < 30 && !isReached(); ++presses) {
            QTest::keyClick(window, Qt::Key_Tab);
            QTest::qWait(10);
        }
        return isReached();
    };

    client.navigator.show("ReviewComposerPage");
    ASSERT_TRUE(waitUntil([&] { return window->activeFocusItem()->property("text").isValid(); }));
    type("lake");
    EXPECT_EQ(typed(), "lake") << "the title, as before its first letter";
    // Return in the title moves on to the content, where the next letters land.
    QTest::keyClick(window, Qt::Key_Return);
    type("calm and long");
    // Selects back to the start of the line. The selection must outlast the way to the bold
    // button, and the focus must be back in the text after the press.
    QTest::keyClick(window, Qt::Key_Home, Qt::ShiftModifier);
    ASSERT_TRUE(tabTo("加粗"));
    QTest::keyClick(window, Qt::Key_Return);
    EXPECT_EQ(typed(), "**calm and long**");
    client.navigator.closeAll();

    Review* review = find("湖上的夜晚");
    client.navigator.show("ReviewCommentsSheet", {{"review", QVariant::fromValue(review)}});
    ASSERT_TRUE(tabTo("说点什么..."));
    QQuickItem* field = window->activeFocusItem();
    // One place is left below the limit of 500. Of the three letters only b fits: 10 + 1 + 489 =
    // 500, and the caret moves by one to 11.
    field->setProperty("text", QString(499, 'a'));
    field->setProperty("cursorPosition", 10);
    type("bcd");
    EXPECT_EQ(typed(), QString(10, 'a') + 'b' + QString(489, 'a')) << "what does not fit is not written";
    EXPECT_EQ(field->property("cursorPosition"), 11);

    const auto topAfterEscape = [&] {
        QTest::keyClick(window, Qt::Key_Escape);
        return client.navigator.top() ? client.navigator.top()->name() : QString();
    };
    // The first Escape asks because there is text, the second closes only the question, and with
    // the field emptied the third closes the sheet at once.
    EXPECT_EQ(topAfterEscape(), "ConfirmDialog") << "a comment is not thrown away by one key too many";
    EXPECT_EQ(topAfterEscape(), "ReviewCommentsSheet");
    field->setProperty("text", "");
    EXPECT_EQ(topAfterEscape(), "");
}
