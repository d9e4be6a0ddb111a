// Loads every content file of the app: from memory, from the last download, or as it was shipped; and,
// for a query that names a server, once more from there.
//
//     auto page = DataController::getInstance()->Request({.localPath = "json/pages/a.json"}, parsePage);
//
// The parser takes a `const JsonDictionary&`, a `const tinyxml2::XMLDocument&` or the bare
// `const std::string&`, and makes a record of it: `T`, or `std::unique_ptr<T>` when a file may not fit.
// What comes back is a `std::shared_ptr<const T>`, null when there is no such file. Records are shared by
// all who ask for the same file: nobody changes them, so work on a copy, and nobody frees them.
#pragma once

#include "common/Promise.h"
#include "common/Singleton.h"
#include "services/JsonDictionary.h"
#include "storage/DataStore.h"

#include <concepts>
#include <typeindex>

namespace tinyxml2 {
class XMLDocument;
}

namespace engine {
struct HttpResponse;
}

namespace WhApp::Services {

struct Query {
    std::string localPath = {};   // of the shipped file
    std::string serverPath = {};  // the whole URL of the same content on the server, if there is one
    int validity = -1;     // minutes until the content is read again; below 1 never, and -1 doesn't ask the server
    bool noCache = false;  // a record of one's own, which nobody shares; the server is asked each time
    // What every such JSON object has. Without it an answer is no such file, however well formed: servers
    // also report their troubles in JSON.
    std::string member = {};

    // For a shipped file of which the resource server may have a newer copy, one for each kind of user.
    static Query withServerCopy(std::string localPath, std::string member);
};

template <class T>
struct ResponseSchema {
    std::shared_ptr<const T> data;  // null when there is nothing usable
    std::string text;               // what it was read from; empty when it was still in memory
    Ref<Promise> promise;           // of the server's answer, which is still to come
    bool isStale = false;
    bool isModified = true;  // false when the server has what was answered before
};

struct LrcItem {  // a line of a song
    std::int64_t timeMs = 0;
    std::string text;
};

// What a parser takes and makes.
template <class Made>
struct RecordMaker {
    using Record = Made;
    static std::shared_ptr<const Record> share(Made made) { return std::make_shared<const Record>(std::move(made)); }
};
template <class T>
struct RecordMaker<std::unique_ptr<T>> {
    using Record = T;
    static std::shared_ptr<const Record> share(std::unique_ptr<T> made) { return made; }
};
template <class Parser>
struct ParserOf : RecordMaker<std::invoke_result_t<Parser&, const std::string&>> {
    using Input = std::string;
};
template <class Parser>
requires std::invocable<Parser&, const JsonDictionary&>
struct ParserOf<Parser> : RecordMaker<std::invoke_result_t<Parser&, const JsonDictionary&>> {
    using Input = JsonDictionary;
};
template <class Parser>
requires std::invocable<Parser&, const tinyxml2::XMLDocument&>
struct ParserOf<Parser> : RecordMaker<std::invoke_result_t<Parser&, const tinyxml2::XMLDocument&>> {
    using Input = tinyxml2::XMLDocument;
};
template <class Parser>
using RecordOf = typename ParserOf<Parser>::Record;

class DataController : public Singleton<DataController> {
public:
    // Answers at once. When the query names a server, a newer copy is fetched meanwhile for the next time.
    template <class Parser>
    std::shared_ptr<const RecordOf<Parser>> Request(const Query& query, Parser parse) {
        return RequestV2(query, std::move(parse)).data;
    }
    template <class Parser>
    ResponseSchema<RecordOf<Parser>> RequestV2(const Query& query, Parser parse) {
        return typed<RecordOf<Parser>>(
            request(query, typeid(RecordOf<Parser>), reader(std::move(parse), query.member), {}));
    }
    // Answers at once, and calls back when the server has answered; null then means that it failed. Only
    // who keeps the `promise` of the first answer is called: let go of it, and a late answer reaches
    // nobody. Its content is kept for the next time all the same.
    template <class Parser>
    [[nodiscard]] ResponseSchema<RecordOf<Parser>> RequestV2(
        const Query& query, Parser parse, std::function<void(const ResponseSchema<RecordOf<Parser>>*)> completion) {
        return typed<RecordOf<Parser>>(request(query, typeid(RecordOf<Parser>), reader(std::move(parse), query.member),
                                               [completion = std::move(completion)](const Response* response) {
                                                   if (!response) return completion(nullptr);
                                                   const auto answer = typed<RecordOf<Parser>>(*response);
                                                   completion(&answer);
                                               }));
    }
    // The same parsers on a text that one has already.
    template <class Parser>
    static std::shared_ptr<const RecordOf<Parser>> ResponseDeserializer(const std::string& text, Parser parse) {
        return std::static_pointer_cast<const RecordOf<Parser>>(reader(std::move(parse))(text));
    }

    // Lets go of every record, as a new start does.
    void forget() { records_.clear(); }

    static std::vector<LrcItem> deserializeLrc(const std::string& text);  // lines of the form "[mm:ss.xx]words"
    static std::string getResponseEtag(std::string_view text);            // tells whether content has changed

private:
    using Response = ResponseSchema<void>;
    using Record = std::shared_ptr<const void>;
    using Reader = std::function<Record(const std::string& text)>;  // null when the text is no such record
    using Completion = std::function<void(const Response*)>;

    template <class T>
    static ResponseSchema<T> typed(const Response& r) {
        return {std::static_pointer_cast<const T>(r.data), r.text, r.promise, r.isStale, r.isModified};
    }
    template <class Parser>
    static Reader reader(Parser parse, const std::string& member = {}) {
        auto share = [parse = std::move(parse)](const typename ParserOf<Parser>::Input& input) mutable -> Record {
            return ParserOf<Parser>::share(parse(input));
        };
        if constexpr (std::same_as<typename ParserOf<Parser>::Input, std::string>)
            return share;
        else if constexpr (std::same_as<typename ParserOf<Parser>::Input, JsonDictionary>)
            return readerOf(std::move(share), member);
        else
            return readerOf(std::move(share));
    }
    static Reader readerOf(std::function<Record(const JsonDictionary&)> parse, const std::string& member);
    static Reader readerOf(std::function<Record(const tinyxml2::XMLDocument&)> parse);

    Response request(const Query& query, std::type_index type, const Reader& read, Completion completion);
    std::optional<Response> RequestCache(const Query& query, std::type_index type) const;
    Response RequestLocal(const Query& query, std::type_index type, const Reader& read);
    Ref<Promise> RequestNetwork(const Query& query, std::type_index type, const Reader& read, const std::string& shown,
                                Completion completion);
    void keep(const Query& query, std::type_index type, const Record& record);

    struct Kept {
        Record record;
        DataPacketMeta age;
    };
    // By path and type, so that nobody can take one record for another.
    std::map<std::pair<std::string, std::type_index>, Kept> records_;
    // A file of which several kinds of record are read comes only once. Who waits for it, by URL:
    using Waiting = std::vector<std::function<void(const HttpResponse&)>>;
    std::map<std::string, std::weak_ptr<Waiting>> underway_;
};

}  // namespace WhApp::Services
