#pragma once

#include <QVariant>

struct mpv_node;

/// A value as mpv gives it: text, number, bool, QVariantList or QVariantMap; invalid when there is none.
QVariant fromMpvNode(const mpv_node& node);

/// A value in the form that mpv takes. Lists travel as lists, so no item needs escaping.
class MpvNode {
public:
    explicit MpvNode(const QVariant& value);
    ~MpvNode();
    Q_DISABLE_COPY_MOVE(MpvNode)

    mpv_node* get() const { return node_.get(); }

private:
    struct Storage;
    std::unique_ptr<Storage> storage_;
    std::unique_ptr<mpv_node> node_;
};
