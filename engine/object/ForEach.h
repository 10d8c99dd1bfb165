// FOR_EACH(M, T, a, b, c) is M(T, a) M(T, b) M(T, c), for up to about 300 names.
#pragma once

#define FE_PARENS ()
#define FE_EXPAND(...) FE_EXPAND3(FE_EXPAND3(FE_EXPAND3(FE_EXPAND3(__VA_ARGS__))))
#define FE_EXPAND3(...) FE_EXPAND2(FE_EXPAND2(FE_EXPAND2(FE_EXPAND2(__VA_ARGS__))))
#define FE_EXPAND2(...) FE_EXPAND1(FE_EXPAND1(FE_EXPAND1(FE_EXPAND1(__VA_ARGS__))))
#define FE_EXPAND1(...) FE_EXPAND0(FE_EXPAND0(FE_EXPAND0(FE_EXPAND0(__VA_ARGS__))))
#define FE_EXPAND0(...) __VA_ARGS__
#define FOR_EACH(M, T, ...) __VA_OPT__(FE_EXPAND(FE_STEP(M, T, __VA_ARGS__)))
#define FE_STEP(M, T, a, ...) M(T, a) __VA_OPT__(FE_AGAIN FE_PARENS(M, T, __VA_ARGS__))
#define FE_AGAIN() FE_STEP
