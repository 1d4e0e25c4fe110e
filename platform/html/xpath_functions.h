#pragma once

#include "platform/html/xpath_value.h"

/// A call of one of XPath's functions; null when there is none of that name that takes so many arguments.
XPathExpression callFunction(const QString& name, std::vector<XPathExpression> arguments);
