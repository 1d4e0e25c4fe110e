#pragma once

class AppContext;

/// Videos of bilibili: who is signed in there.
void addBilibili(AppContext& context);
