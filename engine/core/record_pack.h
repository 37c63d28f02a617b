#pragma once
// Records in the MessagePack format, as games in progress are saved: a map with the fields that are saved, in their
// order, under their short keys (reflect.h). What is absent is written as nothing.
//
// Reading is kind to other versions: a key that the class doesn't know is passed over, a field whose key is missing
// keeps what it holds. A value of another kind, or damaged bytes, is a failure that reaches the caller.
#include "engine/core/reflect.h"

namespace engine::messagePack {
std::string write(const Record& record);
void read(Record& into, std::string_view bytes);
template<class T> Ref<T> readRecord(std::string_view bytes) {
    auto record = make<T>();
    read(*record, bytes);
    return record;
}
}
