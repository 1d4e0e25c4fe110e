#pragma once

class AppContext;

void addQuarkPages(AppContext& context);
