// Records that are kept as JSON: each field under its own name, in the order of the list.
//
//   class Preferences { int volume = 50;  STORED(volume) };
#pragma once

#include "engine/object/ForEach.h"

#define STORED_FIELD(record, field) visit(#field, record.field);
#define STORED(...)                                        \
public:                                                    \
    template<class Record, class Visitor>                  \
    static void EachField(Record& record, Visitor visit) { \
        FOR_EACH(STORED_FIELD, record, __VA_ARGS__)        \
    }
