/*
 * Evaluates the binding of the parent's `checked` again after each change of it.
 */
#include "app/ui/controls/keeps_binding.h"

#include <QtQml/private/qqmlbinding_p.h>
#include <QtQml/private/qqmlproperty_p.h>

void KeepsBinding::componentComplete() {
    // After the page's own handlers.
    connect(parent(), SIGNAL(checkedChanged()), this, SLOT(lookAgain()), Qt::QueuedConnection);
}

void KeepsBinding::lookAgain() {
    // An assignment from script would have removed the binding; then nothing is found and
    // `checked` stays as it is.
    QQmlAbstractBinding* binding = QQmlPropertyPrivate::binding(QQmlProperty(parent(), "checked"));
    if (binding && binding->kind() == QQmlAbstractBinding::QmlBinding)
        static_cast<QQmlBinding*>(binding)->update();
}
