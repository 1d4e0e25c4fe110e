#pragma once

#include "app/admin/bots/number_section.h"

/// The language model behind all bots. Its key is masked by the service, which keeps the one that it has when
/// the mask or nothing comes back.
class ModelService : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the configuration")
    Q_PROPERTY(FormField* baseUrl READ baseUrl CONSTANT)
    Q_PROPERTY(FormField* model READ model CONSTANT)
    Q_PROPERTY(FormField* apiKey READ apiKey CONSTANT)
    Q_PROPERTY(NumberSection* limits READ limits CONSTANT)

public:
    ModelService();

    FormField* baseUrl() { return &baseUrl_; }
    FormField* model() { return &model_; }
    FormField* apiKey() { return &apiKey_; }
    NumberSection* limits() { return &limits_; }

    void read(const Json& record);
    Json written() const;

signals:
    void edited();

private:
    Json record_ = Json::object();
    FormField baseUrl_;
    FormField model_;
    FormField apiKey_;
    NumberSection limits_{{"timeout_sec", "请求超时秒数", "", 25, 1, true}};
};
