#include "app/player/page/player_parameters.h"

#include <QDebug>
#include <QMetaProperty>

void PlayerParameters::setParameters(const QVariantMap& parameters) {
    parameters_ = parameters;
    for (auto parameter = parameters.begin(); parameter != parameters.end(); ++parameter) {
        const int index = staticMetaObject.indexOfProperty(parameter.key().toUtf8());
        if (index < staticMetaObject.propertyOffset() ||
            !staticMetaObject.property(index).write(this, parameter.value()))
            qWarning().noquote() << "A video player has no parameter" << parameter.key() << "of this type";
    }
}
