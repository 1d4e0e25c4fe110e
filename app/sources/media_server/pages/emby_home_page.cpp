/*
 * Builds the home page from sections, libraries and recommendations, all loaded through the
 * provider. startOver() empties it for a new account, watchLoginState() starts a load once there
 * is a session, and loadHome() surrounds each load with the count and the problem text that
 * state() goes by. begun_ holds what is being watched. latest_ begins with one section for
 * everything new, and showLibraries() puts one for each library behind it.
 */
#include "app/sources/media_server/pages/emby_home_page.h"

#include "app/core/notices.h"
#include "platform/text/log.h"

#include <QGuiApplication>

void EmbyHomePage::opened() {
    // The sections have to exist before the signals below can reach them.
    startOver();
    connect(&provider(), &EmbyProvider::accountChanged, this, &EmbyHomePage::startOver);
    connect(&provider(), &EmbyProvider::changed, this, &EmbyHomePage::watchLoginState);
    connect(&provider(), &EmbyProvider::watchedChanged, this, [this] {
        for (const auto& section : begun_)
            section->load(false);
    });
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        if (state == Qt::ApplicationActive)
            recheckOnResume();
    });
    // The session may have been open before this page was, and then no signal would come to start
    // the load.
    watchLoginState();
    provider().refreshLoginState();
}

void EmbyHomePage::startOver() {
    EmbyProvider& server = provider();
    const auto section = [&server](const char* title, bool isWide, MediaSection::Loader loader) {
        return std::make_unique<MediaSection>(server, QString::fromUtf8(title), isWide, std::move(loader));
    };
    // The old ones go at the end: until the change is told, their rows are on the screen.
    const Sections oldBegun = std::exchange(begun_, {});
    const Sections oldLatest = std::exchange(latest_, {});
    begun_.push_back(
        section("继续观看", true, [&server](bool isForced) { return server.getResumeItems(isForced); }));
    begun_.push_back(
        section("下一集", true, [&server](bool isForced) { return server.getNextUp(isForced); }));
    latest_.push_back(
        section("最新添加", false, [&server](bool isForced) { return server.getLatestItems(isForced, 16); }));
    libraries_ = Json::array();
    recommended_.clear();
    problem_.clear();
    // Makes watchLoginState() take the next session for a new one, even if the page never saw the
    // old one end.
    wasLoggedIn_ = false;
    emit sectionsChanged();
    emit recommendedChanged();
    emit changed();
}

void EmbyHomePage::watchLoginState() {
    const bool isLoggedIn = provider().isLoggedIn();
    // However often the signal comes, only the step from signed out to signed in starts a load.
    if (isLoggedIn != wasLoggedIn_) {
        wasLoggedIn_ = isLoggedIn;
        if (isLoggedIn)
            loadHome(false);
    }
    emit changed();
}

Task<> EmbyHomePage::recheckOnResume() {
    co_await provider().refreshLoginState();
    // Fills a page that has stayed empty, for instance because the server was out of reach.
    // Content that is there is left as it is.
    if (provider().isLoggedIn() && !hasContent() && !isLoading())
        co_await loadHome(false);
}

EmbyHomePage::State EmbyHomePage::state() const {
    // Asked before loading, so that a refresh does not take away what is already on the screen.
    if (hasContent() && provider().isLoggedIn())
        return Content;
    if (provider().isConnecting() || isLoading())
        return Loading;
    if (!provider().hasAccount())
        return LoggedOut;
    // Signed in, with no problem and nothing to show, is Content as well: an empty server is no
    // failure.
    return problem().isEmpty() && provider().isLoggedIn() ? Content : Failed;
}

QString EmbyHomePage::problem() const { return problem_.isEmpty() ? provider().problem() : problem_; }

bool EmbyHomePage::hasContent() const {
    const auto isFull = [](const auto& section) { return !section->cards().isEmpty(); };
    return !libraries_.empty() || std::ranges::any_of(begun_, isFull) || std::ranges::any_of(latest_, isFull);
}

QVariantList EmbyHomePage::asList(const Sections& sections) {
    QVariantList list;
    // The list holds bare pointers and the sections stay with the page. It has to be read again
    // after sectionsChanged().
    for (const auto& section : sections)
        list.append(QVariant::fromValue(section.get()));
    return list;
}

QVariantList EmbyHomePage::libraries() const {
    QVariantList list;
    for (const Json& library : libraries_)
        list.append(QVariantMap{
            {"name", textAt(library, "Name")},
            {"picture", provider().addresses().itemImage(textAt(library, "Id"), "Primary", 360, 640)},
            {"icon", textAt(library, "CollectionType") == QLatin1String("tvshows") ? "tv" : "movie"}});
    return list;
}

// `index` is a row of libraries(), which keeps the order of libraries_, and must be within it.
void EmbyHomePage::openLibrary(int index) {
    const Json& library = libraries_[size_t(index)];
    app<Navigator>().show(QStringLiteral("EmbyLibraryItemsPage"),
                          {{"libraryId", textAt(library, "Id")},
                           {"libraryName", textAt(library, "Name")},
                           {"collectionType", textAt(library, "CollectionType")}});
}

Task<> EmbyHomePage::refresh() {
    co_await provider().refreshLoginState();
    // False without a session too, so no success is announced when nothing could be loaded.
    const bool isFresh = co_await loadHome(true);
    if (isFresh)
        app<Notices>().showSnackBar(QStringLiteral("刷新成功"), 1000);
}

Task<> EmbyHomePage::retry() {
    // Cleared here as well as in loadHome(), which may not be reached. The old text would
    // otherwise hide what the provider has to say.
    problem_.clear();
    co_await provider().refreshLoginState();
    if (provider().isLoggedIn() && !isLoading())
        co_await loadHome(false);
}

Task<bool> EmbyHomePage::loadHome(bool isForced) {
    if (!provider().isLoggedIn())
        co_return false;
    problem_.clear();
    // A count and not a flag, because loads can overlap and one may end while another still runs.
    ++loadsUnderWay_;
    // A newer load, or another session, may end this one early.
    const Finally ended(this, [this] {
        --loadsUnderWay_;
        emit changed();
    });
    emit changed();
    try {
        co_await loading_(loadSections(isForced));
    } catch (const Failure& failure) {
        problem_ = failure.message();
        logLine(QStringLiteral("加载首页内容失败: ") + problem_);
        // state() prefers content to a problem, so without this notice the failure would go
        // unseen.
        if (hasContent())
            app<Notices>().showSnackBar(QStringLiteral("加载内容失败: ") + problem_);
    }
    co_return problem_.isEmpty();
}

Task<> EmbyHomePage::loadSections(bool isForced) {
    // Not awaited: the recommendations arrive in their own time, and their failure is logged there
    // without failing the page.
    loadRecommended();
    std::vector<Task<>> loads;
    // All of these are started before the first is awaited, so that one slow row does not hold up
    // the others.
    for (const Sections* sections : {&begun_, &latest_})
        for (const auto& section : *sections)
            loads.push_back(section->load(isForced));
    std::exception_ptr problem;
    const Task<Json> libraries = provider().getLibraries(isForced);
    try {
        const Json found = co_await libraries;
        // Libraries that have not changed keep their sections, and with them the cards on the
        // screen.
        if (found != libraries_) {
            showLibraries(found);
            // From 1, because the section at 0 was kept and its load is in the list already.
            for (size_t index = 1; index < latest_.size(); ++index)
                loads.push_back(latest_[index]->load(isForced));
        }
        emit changed();
    } catch (const Failure&) {
        problem = std::current_exception();
    }
    // Each load has its own try, so a failed row does not stop the rest from being shown. The
    // latest failure is kept: if the libraries and then the second row fail, the row's is the one
    // thrown at the end.
    for (const Task<>& load : loads) {
        try {
            co_await load;
            emit changed();
        } catch (const Failure&) {
            problem = std::current_exception();
        }
    }
    if (problem)
        std::rethrow_exception(problem);
}

void EmbyHomePage::showLibraries(const Json& libraries) {
    libraries_ = libraries;
    EmbyProvider& server = provider();
    // As in startOver().
    const Sections old(std::move_iterator(latest_.begin() + 1), std::move_iterator(latest_.end()));
    // Leaves the section that startOver() put first, which must be there. The others were moved
    // out above, so what is cut off here are empty pointers.
    latest_.resize(1);
    for (const Json& library : libraries) {
        // The loader is kept and called later, when `library` is gone, so it takes the id as a
        // copy.
        const MediaSection::Loader loader = [&server, id = textAt(library, "Id")](bool isForced) {
            return server.getLatestItems(isForced, 10, id);
        };
        latest_.push_back(std::make_unique<MediaSection>(server, textAt(library, "Name"), false, loader));
    }
    emit sectionsChanged();
}

Task<> EmbyHomePage::loadRecommended() {
    try {
        const Json items = co_await recommending_(provider().getRecommendedItems());
        const EmbyAddresses addresses = provider().addresses();
        // Emptied once the answer is here. Until then, and after a failure, the earlier
        // recommendations stay.
        recommended_.clear();
        for (const Json& item : items) {
            const MediaCard card = mediaCard(item, addresses);
            const bool hasBackdrop = !listAt(item, "BackdropImageTags").empty();
            // This tag also tells whether there is a logo at all; without one the view gets an
            // empty text instead of an address.
            const QString logo = textAt(objectAt(item, "ImageTags"), "Logo");
            recommended_.append(QVariantMap{
                {"card", QVariant::fromValue(card)},
                {"name", card.title},
                {"picture", hasBackdrop ? addresses.backdrop(card.id)
                                        : addresses.itemImage(card.id, "Primary", 720, 1280)},
                {"logo", logo.isEmpty() ? QString() : addresses.itemImage(card.id, "Logo", 60, 0, logo)},
                {"facts", mediaFacts(item)},
                {"overview", textAt(item, "Overview")}});
        }
        emit recommendedChanged();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载推荐内容失败: ") + failure.message());
    }
}
