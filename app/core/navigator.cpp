#include "app/core/navigator.h"

#include "platform/text/log.h"

namespace {
constexpr milliseconds exitAnimation = 300ms;
}

void Route::close(const QVariant& answer) {
    if (isClosing_)
        return;
    isClosing_ = true;
    // An object or list that was made in QML is none of C++ yet.
    const QVariant plain =
        answer.metaType() == QMetaType::fromType<QJSValue>() ? answer.value<QJSValue>().toVariant() : answer;
    answer_.complete(plain.isValid() ? plain : usualAnswer_);
    emit isClosingChanged();
}

void Route::takeAway() {
    wasTakenAway_ = wasTakenAway_ || !isClosing_;
    close();
}

void Route::back() {
    if (isClosing_)
        return;
    if (holdsBack_)
        emit backRequested();
    else
        close();
    isLeft_ = isClosing_;
}

void Navigator::add(const QString& name, const QUrl& view, Route::Kind kind) {
    views_.insert(name, {view, kind});
}

Task<QVariant> Navigator::open(const QString& name, const QVariantMap& arguments) {
    const auto known = views_.constFind(name);
    if (known == views_.cend()) {
        Completer<QVariant> unknown;
        logLine(QStringLiteral("没有这个页面: ") + name);
        unknown.fail(Failure(QStringLiteral("此版本还没有这个页面")));
        return unknown.task();
    }
    auto route = std::make_unique<Route>(name, known->view, known->kind, arguments);
    QJSEngine::setObjectOwnership(route.get(), QJSEngine::CppOwnership);
    connect(route.get(), &Route::isClosingChanged, this, [this, closing = route.get()] {
        removeAfterExit(closing);
        emit topChanged();
    });
    const Task<QVariant> answer = route->answer_.task();
    beginInsertRows({}, rowCount(), rowCount());
    routes_.push_back(std::move(route));
    endInsertRows();
    emit topChanged();
    return answer;
}

bool Navigator::back() {
    // Two steps back in a row are meant. But what closes by itself is still in sight, and the key was for that.
    if (!routes_.empty() && routes_.back()->isClosing() && !routes_.back()->isLeft_)
        return true;
    Route* route = top();
    if (route)
        route->back();
    return route;
}

void Navigator::closeAll() {
    for (size_t index = routes_.size(); index > 0; --index)
        if (index <= routes_.size())
            routes_[index - 1]->takeAway();
}

Route* Navigator::top() const {
    for (auto route = routes_.rbegin(); route != routes_.rend(); ++route)
        if (!(*route)->isClosing())
            return route->get();
    return nullptr;
}

Task<> Navigator::removeAfterExit(Route* route) {
    co_await clock_.wait(exitAnimation);
    for (size_t index = 0; index < routes_.size(); ++index) {
        if (routes_[index].get() != route)
            continue;
        beginRemoveRows({}, int(index), int(index));
        std::unique_ptr<Route> gone = std::move(routes_[index]);
        routes_.erase(routes_.begin() + std::ptrdiff_t(index));
        endRemoveRows();
        // Its view goes later in this turn and may look at it until then.
        gone.release()->deleteLater();
        break;
    }
}

int Navigator::rowCount(const QModelIndex& parent) const {
    return parent.isValid() ? 0 : int(routes_.size());
}

QVariant Navigator::data(const QModelIndex& index, int role) const {
    if (!checkIndex(index, CheckIndexOption::IndexIsValid) || role != Qt::UserRole)
        return {};
    return QVariant::fromValue(routes_[size_t(index.row())].get());
}
