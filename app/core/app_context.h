#pragma once

#include <QObject>
#include <QQmlEngine>

#include <map>
#include <memory>
#include <typeindex>
#include <vector>

/// The app-wide objects of one client: clock, preferences, session, theme, stores. They are added in a
/// fixed order at start-up and destroyed in the reverse one, after the QML engine.
///
/// Nothing is global: each QML engine has its own context, so a test runs two whole clients in one
/// process. Screens find it from classBegin() on; their constructor does not know its engine yet.
class AppContext : public QObject {
    Q_OBJECT

public:
    AppContext() = default;
    ~AppContext() override;

    /// Makes this the context of everything that the engine creates.
    void serve(QQmlEngine& engine);
    static AppContext& of(const QQmlEngine& engine);
    /// The context of an object that a QML engine created.
    static AppContext& of(const QObject* screen);

    template <class T, class... Arguments> T& add(Arguments&&... arguments) {
        return adopt(std::make_unique<T>(std::forward<Arguments>(arguments)...));
    }
    /// Also for an object under the type of its base: adopt<Clock>(std::make_unique<TestClock>()).
    template <class T> T& adopt(std::unique_ptr<T> object) {
        T& added = *object;
        QJSEngine::setObjectOwnership(&added, QJSEngine::CppOwnership);
        byType_[typeid(T)] = &added;
        inOrder_.push_back(std::move(object));
        return added;
    }

    /// The object of that type. Asking for one that start-up has not added is a programming error.
    template <class T> T& get() const {
        T* object = find<T>();
        if (!object)
            qFatal("%s is not part of this client yet", T::staticMetaObject.className());
        return *object;
    }
    template <class T> T* find() const {
        const auto found = byType_.find(typeid(T));
        return found == byType_.end() ? nullptr : static_cast<T*>(found->second);
    }

private:
    std::vector<std::unique_ptr<QObject>> inOrder_;
    std::map<std::type_index, QObject*> byType_;
};

/// In an app-wide class that QML uses as a singleton (QML_SINGLETON): gives each engine the object of
/// its own context.
#define APP_WIDE(Class)                                                                                      \
public:                                                                                                      \
    static Class* create(QQmlEngine* engine, QJSEngine*) { return &AppContext::of(*engine).get<Class>(); }   \
                                                                                                             \
private:
