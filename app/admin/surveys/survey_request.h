#pragma once

#include "app/admin/console/admin_request.h"

/// Where a survey lies on the service.
QString surveyPath(const QString& id);

/// The list under that name. Fails when there is none, unless it may be missing, and when it holds anything
/// but records: a broken answer never looks like an empty list.
Json recordsIn(const Json& reply, const char* name, bool mayBeMissing = false);

/// What the person reads of a failure: that the service said no, or what kept it from being asked.
QString surveyProblem(const Failure& failure, const QString& refused);
