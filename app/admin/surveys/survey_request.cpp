/*
 * Builds survey addresses, reads lists of records out of replies and words failures, for the pages
 * that talk to the service about surveys.
 */
#include "app/admin/surveys/survey_request.h"

#include "platform/text/url_text.h"

QString surveyPath(const QString& id) { return "/api/surveys/" + pathSegment(id); }

Json recordsIn(const Json& reply, const char* name, bool mayBeMissing) {
    // Only an object may lack the list; a reply of another shape still goes on to requiredList().
    if (mayBeMissing && reply.is_object() && valueAt(reply, name).is_null())
        return Json::array();
    const Json& records = requiredList(reply, name);
    // One entry that is no object fails the whole list.
    if (!std::ranges::all_of(records, [](const Json& record) { return record.is_object(); }))
        throw UnreadableReply();
    return records;
}

QString surveyProblem(const Failure& failure, const QString& refused) {
    return dynamic_cast<const AdminRefusal*>(&failure) ? refused
                                                       : QStringLiteral("网络错误: ") + failure.message();
}
