/*
 * Turns QVariant values into mpv's node trees and back. Reading copies recursively, so the
 * QVariant keeps nothing of mpv's memory. Writing builds the tree from the leaves up: nodes are
 * returned by value, while the texts and lists they point to go into a Storage that the MpvNode
 * owns. What get() returns is therefore good for as long as that MpvNode lives.
 */
#include "platform/mpv/mpv_value.h"

#include <mpv/client.h>

#include <deque>

QVariant fromMpvNode(const mpv_node& node) {
    switch (node.format) {
    case MPV_FORMAT_STRING:
        return QString::fromUtf8(node.u.string);
    case MPV_FORMAT_FLAG:
        return node.u.flag != 0;
    case MPV_FORMAT_INT64:
        return qlonglong(node.u.int64);
    case MPV_FORMAT_DOUBLE:
        return node.u.double_;
    case MPV_FORMAT_NODE_ARRAY: {
        QVariantList list;
        for (int i = 0; i < node.u.list->num; ++i)
            list.append(fromMpvNode(node.u.list->values[i]));
        return list;
    }
    case MPV_FORMAT_NODE_MAP: {
        QVariantMap map;
        for (int i = 0; i < node.u.list->num; ++i)
            map.insert(QString::fromUtf8(node.u.list->keys[i]), fromMpvNode(node.u.list->values[i]));
        return map;
    }
    // The size is passed along, so a zero byte does not cut the data short.
    case MPV_FORMAT_BYTE_ARRAY:
        return QByteArray(static_cast<const char*>(node.u.ba->data), qsizetype(node.u.ba->size));
    default:
        return {};
    }
}

/// Owns everything the tree of nodes points to. Deques keep their elements in place as they grow.
struct MpvNode::Storage {
    std::deque<QByteArray> texts;
    std::deque<std::vector<mpv_node>> values;
    std::deque<std::vector<char*>> keys;
    std::deque<mpv_node_list> lists;

    char* text(const QString& value) { return texts.emplace_back(value.toUtf8()).data(); }

    // Moves the vectors in first and asks for data() afterwards, as the addresses must be those of
    // the vectors that stay in the deques. An array ignores the names and has null keys.
    mpv_node list(mpv_format format, std::vector<mpv_node> items, std::vector<char*> names) {
        mpv_node node{.format = format};
        auto& list = lists.emplace_back();
        list.num = int(items.size());
        list.values = values.emplace_back(std::move(items)).data();
        list.keys = format == MPV_FORMAT_NODE_MAP ? keys.emplace_back(std::move(names)).data() : nullptr;
        node.u.list = &list;
        return node;
    }

    // Children are made before their list: for {"a": [1, 2]} the text "a" is stored, then the list
    // of two numbers, and last the list of one item with its key.
    mpv_node make(const QVariant& value) {
        mpv_node node{};
        switch (value.typeId()) {
        case QMetaType::Bool:
            node.format = MPV_FORMAT_FLAG;
            node.u.flag = value.toBool();
            return node;
        case QMetaType::Int:
        case QMetaType::LongLong:
            node.format = MPV_FORMAT_INT64;
            node.u.int64 = value.toLongLong();
            return node;
        case QMetaType::Double:
            node.format = MPV_FORMAT_DOUBLE;
            node.u.double_ = value.toDouble();
            return node;
        case QMetaType::QStringList:
        case QMetaType::QVariantList: {
            std::vector<mpv_node> items;
            for (const QVariant& item : value.toList())
                items.push_back(make(item));
            return list(MPV_FORMAT_NODE_ARRAY, std::move(items), {});
        }
        case QMetaType::QVariantMap: {
            std::vector<mpv_node> items;
            std::vector<char*> names;
            const QVariantMap map = value.toMap();
            for (auto entry = map.begin(); entry != map.end(); ++entry) {
                names.push_back(text(entry.key()));
                items.push_back(make(entry.value()));
            }
            return list(MPV_FORMAT_NODE_MAP, std::move(items), std::move(names));
        }
        // Types without a case above go as text: an unsigned 5 becomes "5", and an invalid value
        // an empty text.
        default:
            node.format = MPV_FORMAT_STRING;
            node.u.string = text(value.toString());
            return node;
        }
    }
};

MpvNode::MpvNode(const QVariant& value)
    : storage_(std::make_unique<Storage>())
    , node_(std::make_unique<mpv_node>(storage_->make(value))) {}

// Storage is complete only in here, and unique_ptr needs that to delete it.
MpvNode::~MpvNode() = default;
