// The whole numbers of a record, by the keys under which its JSON text keeps them.
#pragma once

#include "services/JsonDictionary.h"

namespace WhApp::Quiz {

template <class Record>
struct StoredNumber {
    const char* key;
    int Record::*value;
};

// In the order of the list.
template <class Record, std::size_t n>
void writeNumbers(auto& writer, const Record& record, const StoredNumber<Record> (&numbers)[n]) {
    for (const auto& number : numbers) {
        writer.Key(number.key);
        writer.Int(record.*number.value);
    }
}

// What the text lacks keeps its value.
template <class Record, std::size_t n>
void readNumbers(const JsonDictionary& json, Record& record, const StoredNumber<Record> (&numbers)[n]) {
    for (const auto& number : numbers) record.*number.value = json.getItemIntValue(number.key, record.*number.value);
}

}  // namespace WhApp::Quiz
