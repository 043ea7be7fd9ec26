// The second half of the forger's work: not what he wins, but what he does to others. From a hundred farms he
// gives each command and asks for each page, with new ids and long texts. Ann does nothing meanwhile, and
// must find everything as she left it; and the server must stay within its limits.
//
//     FORGED_ROUNDS=10 build/default/test-server --gtest_filter='Crowd*'      # each a thousand times

#include <fstream>
#include <gmock/gmock.h>
#include <random>

#include "core/commands/controller.h"
#include "core/commands/game_actions.h"
#include "friends_server.h"
#include "server/limits.h"
#include "server/players.h"
#include "support/hand_made_client.h"
#include "support/temporary_folder.h"
#include "support/union_settings.h"

namespace wrenholt {
namespace {

using namespace tessel;

// Whose owner has no client, and may say anything.
class Farm {
public:
    Farm(std::string host, const std::string& name) : host_(std::move(host)) {
        const Json login = Json::parse(
            ask("/auth/login",
                URLVariables{{"method", "device_id"}, {"uid", name}, {"secret", name}}.toString()));
        id = login["farm_id"].asText();
        authKey = login["auth_key"].asText();
    }

    std::string ask(std::string_view path, const std::string& form) const {
        const std::string answer = HandMadeClient(host_, formByHand(path, form)).answer();
        return answer.substr(std::min(answer.find("\r\n\r\n"), answer.size() - 4) + 4);
    }
    // The last command, and others before it, as a form has them.
    XmlDocument play(std::string_view command, URLVariables variables = {}, const std::string& batch = {}) {
        variables.set("command", command);
        variables.set("server_user_id", id);
        variables.set("auth_key", authKey);
        variables.set("session_key", sessionKey_);
        XmlDocument answer = XmlDocument::fromText(ask("/process", variables.toString() + batch));
        answer.findElement("game_data").read("session_key", sessionKey_);
        return answer;
    }
    void grow(int level) {
        play(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", level}});
        play(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", Command::ADD_ALL_ITEMS_TO_STORAGE}});
        play(Command::DEVELOPER_CHEAT_ACTION,
             {{"cheat_cmd", Command::ADD_ITEMS_TO_STORAGE}, {"item", "coins"}, {"quantity", 5000}});
    }

    std::string id, authKey;

private:
    std::string host_, sessionKey_;
};

// Then memory is kept for a while after its end.
constexpr bool isSanitized = __has_feature(address_sanitizer);

class Crowd : public testing::Test {
protected:
    // Ann has a union and a neighbour. Every fourth of the others has come as far as she.
    Crowd() {
        ann.play(Command::GET_USER_DATA, {{"user_first_name", "Ann"}});
        ann.grow(10);
        unionId = ann.play(Command::CREATE_UNION, unionSettings()).findElement("game_data").get("union_id");
        for (int number = 0; number < 100; number++) {
            Farm& farm = farms.emplace_back(server.host(), fmt::format("Mallory {}", number));
            if (number % 4 == 0) farm.play(Command::GET_USER_DATA), farm.grow(10);
        }
        ann.play(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", farms[0].id}});
        farms[0].play(Command::ACCEPT_NEIGHBOURHOOD_REQUEST, {{"short_id", ann.id}});
    }
    ~Crowd() override { endSingletons(); }

    std::string valueOf(const Variable& variable) {
        using Kind = Variable::Kind;
        constexpr const char* WOOD = "70020";
        if (variable.kind == Kind::flag) return random() % 2 ? "True" : "False";
        if (variable.least == 1) return std::to_string(1 + random() % 20);  // how many
        if (variable.kind == Kind::whole && random() % 2) return WOOD;
        if (variable.name == "union_id" && random() % 2) return unionId;
        if (random() % 3 == 0) return ann.id;
        if (random() % 3 == 0) return farms[random() % farms.size()].id;
        const std::string id = std::to_string(newId++);
        if (variable.kind != Kind::text || random() % 2) return id;
        std::string text = id;
        while (text.size() + 10 < std::min(variable.most, 20'000.0))
            text += "," + std::to_string(newId++);
        return text;
    }
    std::string allCommands() {
        std::string batch;
        int number = 0;
        for (const std::string& name : GameActions::instance().names()) {
            const CommandTraits& traits = GameActions::instance().getAction(name)->traits();
            if (traits.isForDevelopers || name == Command::DESTROY_USER) continue;
            const auto add = [&](std::string_view variable, const std::string& value) {
                batch += fmt::format("&data_cmd[{}][{}]={}", number, variable, value);
            };
            add("command", name);
            for (const Variable& variable : traits.takes) {
                std::string told(variable.name);
                std::ranges::replace(told, '#', '0');
                if (variable.kind != Variable::Kind::unheard) add(told, valueOf(variable));
            }
            number++;
        }
        return batch + fmt::format("&data_cmd[{}][command]={}", number, std::string(100'000, '\x1B'));
    }
    void askForAllPages(const Farm& farm) {
        constexpr const char* pages[] = {
            "/auth/login",
            "/auth/admin_login",
            "/auth/check",
            "/auth/bind",
            "/auth/update_credentials",
            "/api/stand_in/paid",
            "/api/yg/yg_callback",
            "/api/fd/confirm_purchase",
            "/api/dr/request_proxy",
            "/api/android/confirm_purchase",
            "/api/iphone/confirm_purchase",
            "/api/mobage/confirm_purchase",
            "/api/huawei/perform_sign",
            "/assets/tilvane/top_data/invitable_neighbours.xml.gz",
            "/assets/tilvane/top_data/top_exp.xml",
            "/assets/tilvane/config/loader.qzgp.prod.json",
            "/nothing",
            "/process",
            "/get_user_data",
        };
        for (const char* page : pages) {
            URLVariables form{{"auth_key", farm.authKey}, {"method", "device_id"}};
            for (const char* field : {"uid", "secret", "user_id", "farm_id", "server_user_id", "payment_id",
                                      "receipt", "purchase_payload", "transaction_id", "union_id"})
                form.set(field, valueOf(Variable::text(field)));
            farm.ask(page, form.toString());
        }
    }

    // What nobody but she may change.
    std::map<std::string, std::string> belongings() {
        const XmlDocument state = ann.play(Command::GET_USER_DATA);
        std::map<std::string, std::string> has;
        for (const char* name : {"gold", "game_coins", "exp", "level", "union_id", "union_status"})
            has[name] = state.findElement("game_data").get(name);
        for (const char* name : {"storage_data", "shed_data"})
            has[name] = state.findElement(name).toString();
        for (const XmlElement& object : state.findElement("field").childrens())
            has[object.get("id")] = object.name();
        told = state.toString().size();
        return has;
    }
    // "Threads", or "VmHWM": the most memory so far, in kilobytes
    int64_t statusOfServer(std::string_view name) const {
        std::ifstream file(fmt::format("/proc/{}/status", serversOf(data.path()).at(0)));
        for (std::string line; std::getline(file, line);)
            if (line.starts_with(name)) return std::atoll(line.c_str() + name.size() + 1);
        return 0;
    }

    const TemporaryFolder data, logs;
    const std::filesystem::path file = data / Players::fileName, log = logs / "log";
    const FriendsServer server{data.path(), log, "--developer --own-clock"};
    Farm ann{server.host(), "Ann"};
    std::vector<Farm> farms;
    std::mt19937 random{1};
    int64_t newId = 5'000'000;
    std::string unionId;  // Ann's, which is open to all
    size_t told = 0;      // to Ann, with her whole state
};

TEST_F(Crowd, leavesOthersAlone) {
    ASSERT_NE(unionId, "");
    const std::map<std::string, std::string> before = belongings();
    const size_t toldBefore = told, keptBefore = std::filesystem::file_size(file);
    const char* rounds = std::getenv("FORGED_ROUNDS");
    for (int round = 0; round < (rounds ? std::atoi(rounds) : 1); round++)
        for (Farm& farm : farms) {
            farm.play(Command::SAVE_GAME, {}, allCommands());
            askForAllPages(farm);
        }
    EXPECT_EQ(belongings(), before);
    EXPECT_LT(told, toldBefore + limits::longestNews) << "she has to read it all";

    EXPECT_LT(std::filesystem::file_size(log), limits::longestLog);
    EXPECT_LE(statusOfServer("Threads"), limits::mostThreads);
    if (!isSanitized) EXPECT_LT(statusOfServer("VmHWM"), limits::mostMemory / 1024);
    EXPECT_LT(std::filesystem::file_size(file), 3 * keptBefore + 10'000'000);
}

}  // namespace
}  // namespace wrenholt
