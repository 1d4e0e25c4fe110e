#pragma once

class AppContext;

/// The daily check-in and the invitation of friends.
void addMe(AppContext& context);
