/*
 * Connects the HTTP paths with what answers them: game requests go to Game as raw text, the others
 * are served from Packages and from a set of account names. The handlers stay registered after
 * openDoors returns and hold references to game and packages, so both must outlive their use by
 * the server. httplib runs handlers on several threads, hence what they share needs a lock of its
 * own.
 */
#include "server/Doors.h"

#include <httplib.h>

#include <memory>
#include <mutex>

#include "engine/base/Json.h"
#include "engine/base/WholeFile.h"
#include "server/Game.h"
#include "server/Packages.h"

namespace server {

namespace {

constexpr const char* json = "application/json; charset=utf-8";

// The body as it came, whatever the request calls it.
std::string bodyOf(const httplib::ContentReader& read) {
    constexpr std::size_t longest = 1 << 20;
    std::string body;
    read([&](const char* bytes, std::size_t count) {
        body.append(bytes, count);
        // False stops the reading once the body is over 1 MiB; what has come by then is still
        // returned.
        return body.size() <= longest;
    });
    return body;
}

// All areas are this very program.
std::string serverList(const std::string& address, int version) {
    Json::Value list;
    int number = 0;
    for (const char* name : {"花果山", "水帘洞", "南天门", "蟠桃园", "流沙河", "火焰山", "蓬莱岛", "广寒宫"}) {
        Json::Value area;
        // Numbers start at 1, and both ids of an area are the same.
        area["id"] = area["aid"] = ++number;
        area["name"] = name;
        area["ip"] = address;
        list["list"].append(area);
    }
    for (const int part : {1, version, 0}) list["flag"].append(part);
    return engine::json::write(list);
}

// Remembers the names in memory, so they last as long as the handler that owns them. The password
// is just compared with its repetition.
class Accounts {
public:
    // What the player is told; empty when the account is made.
    std::string add(const std::string& name, const std::string& password, const std::string& again) {
        if (name.empty()) return "请输入用户名";
        if (password.empty()) return "请输入密码";
        if (password != again) return "两次输入的密码不一样";
        const std::lock_guard lock(_lock);
        // insert tests and adds in one step under the lock, so of two requests for the same name
        // one is told that it is taken.
        return _names.insert(name).second ? "" : "这个用户名已经有人用了";
    }

private:
    std::mutex _lock;
    std::set<std::string> _names;
};

}  // namespace

void openDoors(httplib::Server& http, Game& game, const Packages& packages) {
    http.set_tcp_nodelay(true);
    // One handler for both paths below; the body goes in and the answer comes out as text.
    const auto play = [&game](const httplib::Request&, httplib::Response& response,
                              const httplib::ContentReader& read) {
        response.set_content(game.answer(bodyOf(read)), json);
    };
    http.Post("/Game/server.php", play);
    http.Post("/server.php", play);

    http.Get("/serverlist.html", [&packages](const httplib::Request& request, httplib::Response& response) {
        // The game server is this very program, under the address by which the client came.
        response.set_content(serverList(request.get_header_value("Host"), packages.newest()), json);
    });
    http.Post("/server/updateRes", [&packages](const httplib::Request& request, httplib::Response& response) {
        const auto package = packages.find(request.get_param_value("flag"));
        // Version 0 means that no package was found. An unreadable or empty file ends in the same
        // 404.
        const std::string archive = package.version ? engine::readWhole(package.file) : "";
        if (archive.empty()) {
            response.status = 404;
            return;
        }
        response.set_header("Version", std::to_string(package.version));
        response.set_content(archive, "application/zip");
    });
    // A handler must be copyable and a mutex isn't, so the accounts are held by a shared pointer;
    // copies of the handler then work on the same names.
    http.Post("/commonlogin/UserRegHandler.ashx", [accounts = std::make_shared<Accounts>()](
                                                      const httplib::Request& request, httplib::Response& response) {
        Json::Value reply;
        // An empty error tells the client that the account is made.
        reply["error"] = accounts->add(request.get_param_value("UserName"), request.get_param_value("UserPassword"),
                                       request.get_param_value("UserRepassword"));
        response.set_content(engine::json::write(reply), json);
    });
}

}  // namespace server
