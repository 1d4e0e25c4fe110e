/*
 * Checks a list that loads page by page, first as a bare model and then under a PagedListView.
 * Service plays the source: the list calls load() with a page number, gets a task that is still
 * open, and takes up the rows when answer() completes it. The numbers asked for and the open
 * answers are kept in the same order, so a test can answer an old request late.
 */
#include "app/ui/lists/paged_list.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <gtest/gtest.h>

namespace {

/// A list whose pages come when the test says so.
struct Service {
    using List = PagedList<QString>;

    Service()
        : list([this](int page) { return load(page); }, [](const QString& item) { return item; }) {}

    Task<List::Page> load(int page) {
        asked.push_back(page);
        answers.emplace_back();
        return answers.back().task();
    }
    // request counts from one, and 0 means the latest. A request can be completed once.
    void answer(std::vector<QString> items, bool isLast = false, size_t request = 0) {
        answers[request ? request - 1 : answers.size() - 1].complete(List::Page{std::move(items), isLast});
        settle();
    }
    void settle() { runFor(5); }
    QStringList shown() const {
        QStringList result;
        for (int row = 0; row < list.count(); ++row)
            result << list.at(row);
        return result;
    }

    std::vector<int> asked;
    std::vector<Completer<List::Page>> answers;
    // Declared last, so the list goes before the vectors that its loader writes to.
    List list;
};

} // namespace

TEST(PagedList, AsksForTheSamePageAgainAndDropsDoubles) {
    Service service;
    service.list.loadMore();
    EXPECT_TRUE(service.list.isLoading());
    service.answer({"a", "b"});
    service.list.loadMore();
    service.answers.back().fail(Failure("没有网络"));
    service.settle();
    EXPECT_EQ(service.list.errorText(), "没有网络");
    service.list.loadMore();
    EXPECT_EQ(service.asked, std::vector({1, 2})) << "only a person asks again after a failure";

    service.list.retry();
    // "b" is already there, so this page adds "c" alone.
    service.answer({"b", "c"});
    EXPECT_EQ(service.shown(), QStringList({"a", "b", "c"}));
    service.list.loadMore();
    // Page 3 brings nothing new, and the list asks for page 4 without another loadMore(). The
    // empty page after that ends the list, although isLast is not set.
    service.answer({"c"});
    EXPECT_EQ(service.asked, std::vector({1, 2, 2, 3, 4})) << "a page without news is followed by the next";
    service.answer({});
    EXPECT_TRUE(service.list.isAtEnd());
    EXPECT_FALSE(service.list.isLoading());
}

TEST(PagedList, RefreshKeepsRowsAndDropsLatePages) {
    Service service;
    service.list.loadMore();
    service.answer({"a", "b", "c"});
    service.list.loadMore();
    service.list.refresh();
    int resets = 0;
    QObject::connect(&service.list, &QAbstractItemModel::modelReset, [&] { ++resets; });
    // Request 2 was the second page, asked for before refresh() began request 3. Its rows must not
    // appear.
    service.answer({"late"}, false, 2);
    service.answer({"c", "new", "a"}, true);
    EXPECT_EQ(service.shown(), QStringList({"c", "new", "a"}));
    // The new order arrives as single row changes. A model reset would make a view lose its place.
    EXPECT_EQ(resets, 0);
    EXPECT_TRUE(service.list.isAtEnd());

    service.list.reset();
    EXPECT_FALSE(service.list.isAtEnd()) << "nobody knows yet whether there is nothing";
    // No loadMore() comes before this, because reset() asks for the first page itself.
    service.answer({}, true);
    EXPECT_TRUE(service.list.isAtEnd());
}

TEST(PagedListView, LoadsUntilItIsFull) {
    TestClient client;
    Service service;
    client.engine.rootContext()->setContextProperty("testPages", &service.list);
    const auto view = client.create(R"(
        PagedListView {
            width: 200; height: 100; spacing: 0
            pages: testPages
            delegate: Item { required property var item; width: 10; height: 40 }
        })");
    int answered = 0;
    // Each page holds one row of 40, so three rows fill the height of 100. The loop ends when the
    // view has asked for nothing for 300 ms; the 50 merely keeps a view that never stops from
    // running on.
    while (answered < 50 && waitUntil([&] { return service.list.isLoading(); }, 300))
        service.answer({QString::number(answered++)});
    EXPECT_GE(service.list.count(), 3);
    EXPECT_LT(service.list.count(), 20) << "what nobody is near to stays where it is";
}

TEST(PagedListView, StaysWhereItIsWhenThousandsOfRowsChangeTheirOrder) {
    TestClient client;
    Service service;
    client.engine.rootContext()->setContextProperty("testPages", &service.list);
    const auto view = client.create(R"(
        PagedListView {
            width: 200; height: 400
            pages: testPages
            delegate: Item { required property var item; width: 10; height: 40 }
        })");
    std::vector<QString> rows;
    for (int row = 0; row < 10000; ++row)
        rows.push_back(QString::number(row));
    service.answer(rows, true);
    // Gives the key of the row 10 below the upper edge of what is in view, which names the row
    // itself and not its number.
    const auto topRow = [&] {
        int row = -1;
        QMetaObject::invokeMethod(view.get(), "indexAt", Q_RETURN_ARG(int, row), Q_ARG(double, 1),
                                  Q_ARG(double, view->property("contentY").toDouble() + 10));
        return service.list.keyAt(row);
    };
    const auto reverse = [&] {
        std::reverse(rows.begin(), rows.end());
        service.list.refresh();
        QElapsedTimer time;
        time.start();
        service.answer(rows, true);
        EXPECT_LT(time.elapsed(), 400);
    };
    reverse();
    EXPECT_EQ(topRow(), "9999") << "who is at the beginning stays there";
    // Rows stand 44 apart, 40 of their own and 4 of spacing, so this is just inside row 3000. In
    // reversed order that row holds 9999 - 3000 = 6999. Reversing again moves it to row 6999, and
    // the view has to follow.
    view->setProperty("contentY", 44 * 3000 + 5);
    ASSERT_EQ(topRow(), "6999");
    reverse();
    EXPECT_EQ(topRow(), "6999");
}

TEST(PagedListView, MayGoWhileItsRowsArrive) {
    TestClient client;
    Service service;
    client.engine.rootContext()->setContextProperty("testPages", &service.list);
    const auto root = client.create(R"(
        Item {
            id: root
            property int views: 1
            Repeater {
                model: root.views
                PagedListView {
                    width: 200; height: 100
                    pages: testPages
                    section.property: "item"
                    section.delegate: ListSectionHeader {}
                    delegate: Item { required property var item; width: 10; height: 40 }
                }
            }
        })");
    service.answer({"a"});
    // One row of 40 does not fill 100, so the view asks for the second page by itself.
    ASSERT_TRUE(waitUntil([&] { return service.answers.size() == 2; }));
    // Removes the view from within the list's own signal, while the list is still taking up the
    // answer. The list must finish without it and hold the three rows.
    QObject::connect(&service.list, &PagedListModel::stateChanged, root.get(),
                     [&] { root->setProperty("views", 0); });
    service.answer({"b", "c"});
    runFor(50);
    EXPECT_EQ(service.list.count(), 3);
}
