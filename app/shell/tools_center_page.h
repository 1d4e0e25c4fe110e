#pragma once

#include "app/core/screen.h"
#include "app/shell/shell_destinations.h"

/// The tools by their categories, as they are offered when the page is opened. Owned by its view.
class ToolsCenterPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// [{title, tools}]; a category without tools is not among them.
    Q_PROPERTY(QVariantList categories READ categories NOTIFY categoriesChanged)
    Q_PROPERTY(int toolCount READ toolCount NOTIFY categoriesChanged)

public:
    const QVariantList& categories() const { return categories_; }
    int toolCount() const { return toolCount_; }

    void loadTools();

signals:
    void categoriesChanged();

private:
    void opened() override;

    QVariantList categories_;
    int toolCount_ = 0;
};
