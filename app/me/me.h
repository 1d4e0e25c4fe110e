#pragma once

class AppContext;

/// The daily check-in, the invitation of friends and the look back at a year.
void addMe(AppContext& context);
