#include "server/World.h"

namespace server {

Player& World::playerOf(const std::string& account) {
    for (auto& [id, player] : players)
        if (player.account == account) return player;
    Player& player = players[++lastUserId];
    player.user_id = lastUserId;
    player.account = account;
    return player;
}

bool World::load(const std::string& text, std::string& problem) {
    const auto json = engine::json::parse(text);
    if (!json || !engine::json::member(*json, "players").isArray()) {
        problem = "no JSON object with a list \"players\"";
        return false;
    }
    std::vector<Mail> mails;
    fromJson(engine::json::member(*json, "mails"), mails);
    for (const Json::Value& element : engine::json::member(*json, "players")) {
        Player player;
        fromJson(element, player);
        if (player.user_id <= 0) player.user_id = lastUserId + 1;
        lastUserId = std::max(lastUserId, player.user_id);
        for (const Card& card : player.cards) player.lastOwnId = std::max(player.lastOwnId, card.card_id);
        for (const Equipment& piece : player.equips) player.lastOwnId = std::max(player.lastOwnId, piece.id);
        for (const Destiny& destiny : player.grids) player.lastOwnId = std::max(player.lastOwnId, destiny.id);
        for (const Mail& mail : mails) player.sendMail(mail.discription, mail.award);
        if (player.account.empty() || !players.emplace(player.user_id, player).second) {
            problem = "player " + std::to_string(player.user_id) + " has no account, or is there twice";
            return false;
        }
    }
    return true;
}

std::string World::save() const {
    Json::Value json;
    json["players"] = Json::Value(Json::arrayValue);
    for (const auto& [id, player] : players)
        if (!player.resident) json["players"].append(toJson(player, true));
    return engine::json::write(json);
}

}  // namespace server
