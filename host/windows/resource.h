/*
 * Defines one resource identifier as a macro, which resource scripts can read too.
 */
#pragma once

#define IDI_KIVORA 101
