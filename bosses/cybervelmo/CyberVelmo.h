/*
 * Declares the one call that registers Volto-9's types and record.
 */
#pragma once

void RegisterCyberVelmo();
