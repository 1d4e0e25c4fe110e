#include "app/core/app_context.h"

namespace {
constexpr char contextProperty[] = "appContext";
}

AppContext::~AppContext() {
    while (!inOrder_.empty())
        inOrder_.pop_back();
}

void AppContext::serve(QQmlEngine& engine) {
    engine.setProperty(contextProperty, QVariant::fromValue<QObject*>(this));
}

AppContext& AppContext::of(const QQmlEngine& engine) {
    auto* context = static_cast<AppContext*>(engine.property(contextProperty).value<QObject*>());
    if (!context)
        qFatal("This QML engine has no AppContext");
    return *context;
}

AppContext& AppContext::of(const QObject* screen) {
    const QQmlEngine* engine = qmlEngine(screen);
    if (!engine)
        qFatal("%s was not created by a QML engine, or asks for its context too early",
               screen->metaObject()->className());
    return of(*engine);
}
