#pragma once

#include "app/core/auth_session.h"

/// What pages about people ask the service. Any status is a result; a request that brings no answer fails
/// with "网络错误，请检查网络连接", whatever kept it.
Task<HttpReply> askAboutPeople(AuthSession& session, QString path, ApiClient::Timeout timeout = {});
/// The record in an answer; one that cannot be read counts as none.
Json recordIn(const HttpReply& reply);
/// Somebody's profile. One that names nobody is none: who edited it would empty the one that is saved.
Json profileIn(const HttpReply& reply);
/// A record's list, which has to be there.
Json listIn(const HttpReply& reply, const char* key);
