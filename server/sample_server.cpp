/*
 * Puts a World behind an HTTP server that runs in a thread of its own. route() sets up who may ask
 * and what answers: files from the data folder, pages, the switches of control(), and the game's
 * actions, which go to World::answer(). One mutex guards the world and the two queues of faults,
 * so requests and the methods that tests call take turns. A fault is taken from its queue by one
 * request and spoils only the reply, after the action has been carried out.
 */
#include "server/sample_server.h"
#include "engine/core/content.h"
#include "game/net/wire/digest.h"
#include "server/pages.h"
#include "server/rules/news.h"
#include <httplib.h>
#include <thread>

namespace server {
// Known to the header by name only, so that whoever includes it needs no httplib. The constructor
// and destructor therefore have to stand where this is complete.
struct SampleServer::Http {
    httplib::Server server;
    std::thread thread;
};

SampleServer::SampleServer(Options options, int32_t port)
    : world_(std::move(options)),
      http_(std::make_unique<Http>()) {
    auto& server = http_->server;
    server.set_keep_alive_max_count(1); // an open connection would hold up the end
    server.set_tcp_nodelay(true);
    // The handlers must be in place before the first request can come; they read port_ only when
    // they are called, as it isn't known yet.
    route();
    if (port)
        port_ = server.bind_to_port("127.0.0.1", port) ? port : -1;
    else
        port_ = server.bind_to_any_port("127.0.0.1");
    // Both ways of binding leave a negative port when they fail. The throw comes before the thread
    // starts, since the destructor that joins it doesn't run for an object that was never
    // finished.
    if (port_ < 0) throw std::runtime_error("no port to listen on");
    // The port is bound already, so the thread only has to listen. The constructor waits until it
    // does: whoever holds the server can connect at once, and stop() finds a running server to
    // stop.
    http_->thread = std::thread([&server] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
}
// The thread has to end before the members go, because its handlers use the world, the queues and
// the mutex.
SampleServer::~SampleServer() {
    http_->server.stop();
    http_->thread.join();
}

void SampleServer::failNext(Fault fault, int32_t times) {
    std::scoped_lock lock(mutex_);
    // Faults queue up behind those already waiting, one for each request to come, so calls with
    // different faults are played in their order.
    faults_.insert(faults_.end(), size_t(times), fault);
}
void SampleServer::failDownloads(Fault fault, int32_t times) {
    std::scoped_lock lock(mutex_);
    downloadFaults_.insert(downloadFaults_.end(), size_t(times), fault);
}
void SampleServer::refuseNext(const std::string& action, const std::string& title, const std::string& detail,
                              std::vector<std::string> domains) {
    std::scoped_lock lock(mutex_);
    world_.refuseNext({action, title, detail, std::move(domains)});
}
void SampleServer::calmDown() {
    std::scoped_lock lock(mutex_);
    faults_.clear();
    downloadFaults_.clear();
    world_.refuseNoMore();
    delay_ = std::chrono::milliseconds(0);
}
void SampleServer::maintenance(const std::string& text) {
    std::scoped_lock lock(mutex_);
    world_.maintenance(text);
}
void SampleServer::clockOffset(int64_t seconds) {
    std::scoped_lock lock(mutex_);
    world_.clockOffset(seconds);
}
void SampleServer::publish() {
    std::scoped_lock lock(mutex_);
    world_.publish();
}

static std::string toJson(const Value& value) {
    std::string text;
    engine::json::write(text, value);
    return text;
}
// Takes the reply apart, percent encoding, base64 and JSON, replaces the signature alone and packs
// it up again in the reverse order. The rest stays readable, so that only the check of the
// signature can fail.
static std::string withWrongSign(const std::string& body) {
    auto whole = engine::json::parse(game::wire::fromBase64(game::wire::percentDecode(body)).value());
    whole.set("sign", std::string(64, '0'));
    return game::wire::percentEncode(game::wire::toBase64(toJson(whole)));
}

// Announces the whole text, sends its beginning and hangs up.
static void breakOff(httplib::Response& reply, const std::string& text, size_t sent) {
    auto beginning = text.substr(0, sent);
    // The length told is that of the whole text. The provider returns false when it is asked for
    // more than the beginning, or at once if nothing is to be sent, and httplib then gives up the
    // connection. The beginning is captured as a copy because the provider runs after the handler
    // has returned.
    reply.set_content_provider(text.size(), "text/plain", [beginning](size_t offset, size_t, httplib::DataSink& sink) {
        return offset == 0 && !beginning.empty() && sink.write(beginning.data(), beginning.size());
    });
}

// The pages are names relative to "base"; those that end in .html are answered by the route for
// /web/ in route().
std::string SampleServer::serverList() const {
    auto pages = Value::dictionary({{"base", address() + "/web/"}});
    for (auto page :
         {"news", "summonDetail", "help", "contact", "terms", "credit", "rights", "tBanner", "spdeal", "boxGacha"})
        pages.set(page, std::string(page) + ".html");
    pages.set("dBanner", "{0}.png");
    auto game = Value::dictionary({{"name", "1001"}, {"title", "範例伺服器"}, {"url", address()}});
    return toJson(Value::dictionary({{"gameServers", Value::array({game})},
                                     {"dataServers", Value::array({address()})},
                                     {"version", ""},
                                     {"webView", pages},
                                     {"notice", Value::dictionary({{"title", ""}, {"message", ""}})}}));
}

// A day that can't be read gives an empty text. The time of day stays at midnight, so the date
// changes only with the day of the news.
static std::string dateOfNews(World& world) { // in the form of web pages
    std::tm day{};
    char text[40] = "";
    if (strptime(lastNewsDay(world).c_str(), "%Y-%m-%d", &day))
        std::strftime(text, sizeof text, "%a, %d %b %Y %T GMT", &day);
    return text;
}

void SampleServer::route() {
    auto& server = http_->server;
    auto data = world_.options().data.string();
    // The same folder answers under both paths.
    for (auto place : {"/", "/NewResources"}) server.set_mount_point(place, data);
    // Runs before the mounted folder and all routes, so its check of the sender holds for each of
    // them, the switches under /control included.
    server.set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& reply) {
        using Next = httplib::Server::HandlerResponse;
        auto port = ":" + std::to_string(port_);
        auto host = request.get_header_value("Host"), page = request.get_header_value("Origin");
        // The Host must be one of the two names of this machine, with our port. An Origin, if
        // there is one, must be the same name: a page opened under localhost that asks the numeric
        // address is refused. Programs that aren't browsers usually send no Origin and pass.
        bool isOwn = host == "127.0.0.1" + port || host == "localhost" + port;
        if (!isOwn || (!page.empty() && page != "http://" + host)) { // some web page that the player has open
            reply.status = 403;
            return Next::Handled;
        }
        // Only these downloads are counted, slowed down and spoiled here. Everything else goes on
        // to its route, and actions take their faults from the other queue.
        bool isData = request.path.ends_with(".bin") || request.path.find("AssetStorage.") != std::string::npos;
        if (request.method != "GET" || !isData) return Next::Unhandled;
        ++downloads_;
        // Slept before the lock is taken, so that a slow download doesn't hold up other requests.
        std::this_thread::sleep_for(delay_.load());
        std::scoped_lock lock(mutex_);
        if (downloadFaults_.empty()) return Next::Unhandled;
        auto fault = downloadFaults_.front();
        downloadFaults_.pop_front();
        // The file itself isn't read for a spoiled download: a body of 1000 letters is announced,
        // of which CutBody sends 10 and LostReply none.
        if (fault == Fault::Status500)
            reply.status = 503;
        else
            breakOff(reply, std::string(1000, 'x'), fault == Fault::CutBody ? 10 : 0);
        return Next::Handled;
    });

    // Put together anew for each request, since it contains the address with the port.
    auto list = [this](const httplib::Request&, httplib::Response& reply) {
        reply.set_content(serverList(), "application/json");
    };
    server.Get("/", list);
    server.Get("/servers.json", list);
    server.Get("/gamedata/top", list); // somebody asks whether this is a game server
    // The pattern lets neither a dot nor a slash into the name, so it stays within samples/web. An
    // empty text counts as a page that doesn't exist.
    server.Get(R"(/web/(\w+)\.txt)", [](const httplib::Request& request, httplib::Response& reply) {
        auto text = engine::readContent("samples/web/" + request.matches[1].str() + ".txt");
        if (text.empty()) reply.status = 404;
        reply.set_content(text, "text/plain; charset=utf-8");
    });
    for (auto [page, file] : {std::pair("InquiryTop", "contact"), {"SerialCodeTop", "codes"}}) {
        // The handler outlives the loop, so it keeps a copy of the pointer, which leads to a
        // literal.
        server.Get(std::string("/WebView/") + page, [file](const httplib::Request&, httplib::Response& reply) {
            reply.set_content(engine::readContent(std::string("samples/web/") + file + ".html"),
                              "text/html; charset=utf-8");
        });
    }
    server.Get(R"(/web/(\w+)\.html)", [this](const httplib::Request& request, httplib::Response& reply) {
        auto name = request.matches[1].str();
        auto summon = toNumber(Value(request.get_param_value("gacha")));
        // The pages read the world, which an action may be changing in another thread, so the lock
        // stays until the reply is written.
        std::scoped_lock lock(mutex_);
        auto page = name == "summonDetail" ? pageOfSummon(world_, summon)
                    : name == "boxGacha"   ? pageOfBoxes(world_)
                                           : pageOf(world_.master(), name);
        if (page.empty()) reply.status = 404;
        if (name == "news") reply.set_header("Last-Modified", dateOfNews(world_));
        reply.set_content(page, "text/html; charset=utf-8");
    });

    server.Post(R"(/control/(\w+))", [this](const httplib::Request& request, httplib::Response& reply) {
        auto parameter = [&](const char* name) { return request.get_param_value(name); };
        // No lock here: control() or the methods it calls take it themselves, and the mutex can't
        // be taken twice by one thread.
        auto mistake = control(request.matches[1], parameter);
        reply.status = mistake.empty() ? 200 : 400;
        reply.set_content(mistake, "text/plain");
    });

    auto act = [this](const httplib::Request& request, httplib::Response& reply, const httplib::ContentReader& read) {
        std::string form;
        read([&](const char* bytes, size_t length) {
            form.append(bytes, length);
            // Returning false ends the reading once 8 MiB have come in.
            return form.size() < (8u << 20);
        });
        auto fields = game::wire::readForm(form);
        bool isAction = request.path.ends_with("/ac.php");
        // Most actions share one path and name themselves in the field "key"; the others are known
        // by their path without its first slash, as "rgkorv/60_member/member.php".
        auto key = isAction ? fields["key"] : request.path.substr(1);
        auto cookie = request.get_header_value("Cookie");
        // Keeps what stands between "login=" and the first semicolon: in "login=abc; x=1" that is
        // at 9, and 9 - 6 leaves the three letters. Without a semicolon the length is huge and
        // substr stops at the end.
        if (cookie.starts_with("login=")) cookie = cookie.substr(6, cookie.find(';') - 6);

        ++requests_;
        auto fault = Fault::None;
        World::Reply answer;
        {
            // The fault is taken and the action carried out under one lock, so that faults meet
            // requests in the order in which these are answered. The world isn't told of the
            // fault; for it the request is done, and a repeated one is the client's second.
            std::scoped_lock lock(mutex_);
            if (!faults_.empty()) {
                fault = faults_.front();
                faults_.pop_front();
            }
            answer = world_.answer(key, fields, cookie);
        }
        // Outside the lock, so that others are answered while this reply waits.
        std::this_thread::sleep_for(delay_.load());

        // Goes out with spoiled replies as well, as even a lost one still sends its headers.
        if (!answer.cookie.empty()) reply.set_header("Set-Cookie", "login=" + answer.cookie + "; Path=/");
        auto body = answer.body;
        if (fault == Fault::WrongSign) body = withWrongSign(body);
        if (fault == Fault::BadBase64) body = "<html>no game server here</html>";
        if (fault == Fault::BadJson) body = "bm8ganNvbg==";
        // The body stays whole; only the status tells of a failure.
        if (fault == Fault::Status500) reply.status = 500;
        // CutBody sends the first half of the real reply, LostReply nothing of it, though both
        // announce its full length.
        if (fault == Fault::LostReply || fault == Fault::CutBody)
            return breakOff(reply, body, fault == Fault::CutBody ? body.size() / 2 : 0);
        reply.set_content(body, "text/plain");
    };
    server.Post(R"(/rgkorv/60_\d+/ac\.php)", act);
    for (auto& key : knownActions()) {
        // Only actions that are known by their path need a route of their own; the rest come in by
        // the one above.
        if (findAction(key)->first.isPath) server.Post("/" + key, act);
    }
}

// The same switches for a server in a program of its own: POST /control/fault?kind=LostReply&times=2&downloads=1
// or /control/own?table=userItem&key=100&column=num&number=500
std::string SampleServer::control(const std::string& what, const std::function<std::string(const char*)>& parameter) {
    auto number = [&](const char* name) { return toNumber(Value(parameter(name))); };
    if (what == "fault") {
        static const std::map<std::string, Fault> faults{
            {"LostReply", Fault::LostReply}, {"Status500", Fault::Status500}, {"CutBody", Fault::CutBody},
            {"WrongSign", Fault::WrongSign}, {"BadBase64", Fault::BadBase64}, {"BadJson", Fault::BadJson}};
        auto fault = faults.find(parameter("kind"));
        if (fault == faults.end()) return "unknown kind of fault";
        // A missing or smaller number still means one fault.
        auto times = int32_t(std::max<int64_t>(1, number("times")));
        number("downloads") ? failDownloads(fault->second, times) : failNext(fault->second, times);
    } else if (what == "delay") {
        delay(std::chrono::milliseconds(number("ms")));
    } else if (what == "refuse") {
        // Only one domain can be told this way, though refuseNext() takes several. Without one the
        // list stays empty.
        auto domain = parameter("domain");
        refuseNext(parameter("action"), parameter("title"), parameter("detail"),
                   domain.empty() ? std::vector<std::string>() : std::vector<std::string>{domain});
    } else if (what == "maintenance") {
        maintenance(parameter("text"));
    } else if (what == "clock") {
        clockOffset(number("offset"));
    } else if (what == "publish") {
        publish();
    } else if (what == "own") { // of the first player, whom the next reply tells it
        // Locked only in this branch, as the others call methods that lock for themselves; one
        // lock around them all would wait for itself.
        std::scoped_lock lock(mutex_);
        if (world_.players().empty()) return "nobody plays yet";
        Player::Key key;
        // Without a key, or with zero, the key stays empty, as for tables like userGame that have
        // a single row for the player.
        if (number("key")) key.push_back(number("key"));
        world_.players().front()->edit(parameter("table"), key).set(parameter("column"), number("number"));
    } else {
        return "unknown switch";
    }
    return "";
}
}
