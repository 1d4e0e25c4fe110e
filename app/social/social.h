#pragma once

class AppContext;

/// Who has blocked whom, the count of unread messages, and the button that shows it.
void addSocial(AppContext& context);
