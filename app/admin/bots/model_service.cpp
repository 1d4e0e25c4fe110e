#include "app/admin/bots/model_service.h"

#include "platform/text/text_form.h"

ModelService::ModelService() {
    for (FormField* field : {&baseUrl_, &model_, &apiKey_})
        connect(field, &FormField::textChanged, this, &ModelService::edited);
    connect(&limits_, &NumberSection::edited, this, &ModelService::edited);
}

void ModelService::read(const Json& record) {
    record_ = record;
    baseUrl_.setText(textForm(valueAt(record, "base_url")));
    model_.setText(textForm(valueAt(record, "model")));
    apiKey_.setText(textForm(valueAt(record, "api_key")));
    limits_.read(record);
}

Json ModelService::written() const {
    Json record = record_;
    record["base_url"] = baseUrl_.text().trimmed();
    record["model"] = model_.text().trimmed();
    record["api_key"] = apiKey_.text().trimmed();
    limits_.write(record);
    return record;
}
