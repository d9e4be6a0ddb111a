/*
 * Finds the record for a content query in memory, then in the last download, then in the shipped
 * file, and asks the server when that answer is stale or not to be shared. A reader built from the
 * caller's parser turns text into a record or null, and null sends the search on to the next
 * source. What is found goes through keep() into records_, which later queries see first. A
 * server's answer passes through the same reader and is stored only if that could read it.
 */
#include "services/DataController.h"

#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/Utilities.h"
#include "engine/http.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"
#include "storage/DataStoreManager.h"

#include <tinyxml2.h>
#include <charconv>
#include <cstdlib>
#include <sstream>

namespace WhApp::Services {

namespace {

constexpr std::size_t LrcStampLength = 10;  // "[mm:ss.xx]"

void trace(std::string_view step, std::string_view path) {
    logDetail("WhLog::DataController::getInstance()->" + std::string(step) + std::string(path));
}

// Gives the name under which records_ files a query. The local path comes first, so queries with
// the same local path and type share a record whatever their server paths are.
const std::string& nameOf(const Query& query) {
    return query.localPath.empty() ? query.serverPath : query.localPath;
}

DataStore* downloads() {
    return AppManager::get()->getDataStoreManager()->getFileCache();
}

// A content file that throws a parser off is a broken file, not a reason to end the app.
template <class Parse, class Document>
auto guarded(const Parse& parse, const Document& document) -> decltype(parse(document)) {
    try {
        return parse(document);
    } catch (const std::exception& e) {
        trace("ResponseDeserializer: ", e.what());
        return nullptr;
    }
}

}  // namespace

Query Query::withServerCopy(std::string localPath, std::string member) {
    Query query{.localPath = std::move(localPath), .validity = 10, .member = std::move(member)};
    const std::string server = Utilities::getServerResourceDirPath();
    if (server.empty()) return query;
    const std::string userType = AppManager::get()->getPlatformInterop()->getUserTypeFromFirebase();
    // The parts are joined as they are, with a slash added only after the user type. For the type
    // "kid" and "json/a.json" the URL ends in "kid/json/a.json".
    query.serverPath = server + (userType.empty() ? "" : Utilities::urlencode(userType) + "/") + query.localPath;
    return query;
}

DataController::Reader DataController::readerOf(std::function<Record(const JsonDictionary&)> parse,
                                                const std::string& member) {
    return [parse = std::move(parse), member](const std::string& text) -> Record {
        JsonDictionary json;
        const bool fits = json.initWithDescription(text) && (member.empty() || json.hasMember(member));
        return fits ? guarded(parse, json) : nullptr;
    };
}
DataController::Reader DataController::readerOf(std::function<Record(const tinyxml2::XMLDocument&)> parse) {
    return [parse = std::move(parse)](const std::string& text) -> Record {
        // Lives only for this call, so a record must copy what it needs out of the document, not
        // point into it.
        tinyxml2::XMLDocument document;
        return document.Parse(text.c_str(), text.size()) == tinyxml2::XML_SUCCESS ? guarded(parse, document) : nullptr;
    };
}

// The completion is called only after a fetch. When the answer is fresh or no server is asked, it
// is dropped and the promise stays unset.
DataController::Response DataController::request(const Query& query, std::type_index type, const Reader& read,
                                                 Completion completion) {
    // A stale record is passed over, not returned: RequestLocal reads the content again and so
    // supplies the text with which the server's answer is compared.
    if (auto kept = RequestCache(query, type); kept && !kept->isStale) return *std::move(kept);
    Response response = RequestLocal(query, type, read);
    const bool hasServer = query.serverPath.find("://") != std::string::npos;  // a bare path: none is configured
    if (hasServer && query.validity != -1 && (response.isStale || query.noCache))
        response.promise = RequestNetwork(query, type, read, response.text, std::move(completion));
    return response;
}

std::optional<DataController::Response> DataController::RequestCache(const Query& query, std::type_index type) const {
    if (query.noCache || !config()->isCacheEnabled()) return std::nullopt;
    const auto kept = records_.find({nameOf(query), type});
    if (kept == records_.end()) return std::nullopt;
    Response response;
    response.data = kept->second.record;
    response.isStale = DataStore::isEntryExpired(kept->second.age);
    return response;
}

// The last download, else the file as it was shipped. Only downloads are kept over a restart, so that an
// edited file is seen at the next start.
DataController::Response DataController::RequestLocal(const Query& query, std::type_index type, const Reader& read) {
    const std::string stretch = "DataController::getInstance()->RequestLocal:" + query.localPath;
    AppProfiler::getInstance()->markS(stretch);
    Response response;
    response.isStale = true;
    if (!query.serverPath.empty()) {
        bool isExpired = false;
        response.text = downloads()->getKey(query.serverPath, &isExpired);
        if (!response.text.empty()) response.data = read(response.text);
        // An expired download still serves as the answer; it just leaves isStale set, which lets
        // request() fetch a newer one.
        if (response.data) response.isStale = isExpired;
    }
    // Also reached when the stored download doesn't fit the parser. The text is replaced too, so
    // that it matches the record, and the answer stays stale.
    if (!response.data) {
        response.text = files().text(query.localPath);
        if (!response.text.empty()) response.data = read(response.text);
    }
    // keep() stamps even an expired download with the present time. With validity 10 and the cache
    // on, shared queries are then answered from memory for ten minutes before the server is asked
    // again, even if it failed.
    if (response.data)
        keep(query, type, response.data);
    else if (!response.text.empty())
        trace("RequestLocal:Unusable:", query.localPath);
    AppProfiler::getInstance()->markE(stretch);
    return response;
}

Ref<Promise> DataController::RequestNetwork(const Query& query, std::type_index type, const Reader& read,
                                            const std::string& shown, Completion completion) {
    struct Pending {  // shared by all copies of the handler, so that its hold on the promise counts once
        Query query;
        Ref<Promise> promise;
        Completion completion;
    };
    auto pending = std::make_shared<Pending>(Pending{query, Promise::create(), std::move(completion)});
    auto received = [this, pending, type, read, etag = getResponseEtag(shown)](const HttpResponse& answer) {
        const Query& query = pending->query;
        // A cancelled query neither reads nor stores the answer, but others waiting for the same
        // URL still do.
        if (pending->promise->isCancelled()) return trace("RequestNetwork:NetworkFetch:Received:PromiseCancelled", "");
        Response response;
        // What can't be read, such as the log-in page of a hotel, never replaces the last good download.
        if (answer.succeeded) response.data = read(answer.body);
        trace(response.data ? "RequestNetwork:NetworkFetch:Success:" : "RequestNetwork:NetworkFetch:Failed:",
              query.serverPath);
        if (response.data) {
            response.text = answer.body;
            response.isModified = getResponseEtag(answer.body) != etag;
            keep(query, type, response.data);
            // Stores the raw body, since RequestLocal may read it with another parser. This is
            // done for noCache queries too, which keep() skips.
            downloads()->setKey(query.serverPath, answer.body, query.validity);
        }
        // In the next step, when the release pool has let go of the promise too.
        stage().post([pending, response = std::move(response)] {
            // Pending holds one reference itself, so a count of 2 or more means that somebody else
            // still holds the promise.
            const bool isAwaited = pending->promise->references() > 1 && !pending->promise->isCancelled();
            if (isAwaited && pending->completion) pending->completion(response.data ? &response : nullptr);
        });
    };
    trace("RequestNetwork:NetworkFetch:Request:send", query.serverPath);
    // Held weakly, so that a request counts as underway only while its HTTP handler keeps the list
    // alive. Until then, later queries for the URL join the list and send nothing.
    std::weak_ptr<Waiting>& underway = underway_[query.serverPath];
    if (const auto others = underway.lock()) {
        others->emplace_back(std::move(received));
        return pending->promise;
    }
    auto waiting = std::make_shared<Waiting>(1, std::move(received));
    // Must come before the list is moved into the handler below: a moved pointer is null, and the
    // next query would send a second request.
    underway = waiting;
    HttpRequest request;
    request.url = query.serverPath;
    http().send(std::move(request), [waiting = std::move(waiting)](const HttpResponse& answer) {
        for (const auto& received : *waiting) received(answer);
    });
    return pending->promise;
}

void DataController::keep(const Query& query, std::type_index type, const Record& record) {
    if (query.noCache) return;
    // Every validity below 1 becomes -1, for a record that doesn't expire.
    const DataPacketMeta age{wallMilliseconds(), query.validity < 1 ? -1 : query.validity};
    records_.insert_or_assign({nameOf(query), type}, Kept{record, age});
}

std::string DataController::getResponseEtag(std::string_view text) {
    return text.empty() ? "" : DataStore::getHashIdForUrl(text);
}

std::vector<LrcItem> DataController::deserializeLrc(const std::string& text) {
    std::vector<LrcItem> items;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        // A stamp of another length, such as "[01:23.456]", has its bracket elsewhere, and the
        // line is skipped.
        if (line.size() < LrcStampLength || line[0] != '[' || line[LrcStampLength - 1] != ']') continue;
        const int minutes = std::atoi(line.substr(1, 2).c_str());
        float seconds = 0;
        // Reads "ss.xx" with a decimal point whatever the locale is. On failure seconds stays 0.
        std::from_chars(&line[4], &line[LrcStampLength - 1], seconds);
        // "[01:23.45]Hello" gives 23450 + 60000 = 83450 ms and the text "Hello".
        items.push_back({std::int64_t(seconds * 1000 + float(minutes * 60000)), line.substr(LrcStampLength)});
    }
    return items;
}

}  // namespace WhApp::Services
