#pragma once

class AppContext;

void addCmsPages(AppContext& context);
