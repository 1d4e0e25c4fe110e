#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

/// Who makes the client and how to reach them. Each is a setting with a default: "web_site",
/// "contact_email" and "rights_notice".
struct Publisher {
    explicit Publisher(const AppContext& context);

    QString webSite;
    QString contactEmail;
    QString rightsNotice;
};

/// Opens a page of the maker's web site, such as "/terms/", in the browser; a snack bar says when that
/// failed.
Task<> openPublisherPage(AppContext& context, QString path);
