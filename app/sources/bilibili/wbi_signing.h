#pragma once

#include "platform/http/http_message.h"

/// Some addresses of the site answer only to a signed query.

/// The query with "wts" and "w_rid" added.
FormFields wbiSign(FormFields query, const QString& mixinKey, qint64 unixSeconds);
/// From the "wbi_img" that the site publishes; empty when there is none in it.
QString wbiMixinKey(const Json& images);

/// A query in its own order, each name and value encoded.
QString queryText(const FormFields& query);
