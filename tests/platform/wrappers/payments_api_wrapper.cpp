/*
 * Checks that a test payment, once confirmed in its message window, reports success and makes the
 * client ask the game server to refresh the balance.
 */
#include "platform/wrappers/payments_api_wrapper.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "platform/login/login_test.h"
#include "ui/windows/message_window_descriptor.h"

namespace wrenholt {
namespace {

struct PaymentsTest : LoginTest {};

TEST_F(PaymentsTest, askTheGameServerForWhatWasPaid) {
    logIn();
    // Directs game commands to the test server, whose recorded requests are examined below.
    StaticConfig::instance().LOADER_PARAMS.gameServers = ServerSelector({host(server)});
    GameActionProcessor::actionsQueue().enable = true;
    bool isPaid = false;
    const tessel::Trackable here;
    // Presses the first button as soon as the window opens, so the payment is through before
    // showNewPaymentBox() returns.
    GameContext::eventManager->OnOpenWindow.add(&here, [](const WindowEventArgs& box) {
        box.parameters.get<MessageWindowDescriptor>("wndDescriptor").button1Action();
    });
    api->payments()->showNewPaymentBox({.votes = 4.99, .productType = "1"}, [&] { isPaid = true; }, {});
    EXPECT_TRUE(isPaid);
    runUntil([&] { return requestsOf("/process") > 0; });
    EXPECT_THAT(server.requests().back().body, testing::StartsWith("product_id=1&test_payment=true&"
                                                                   "command=refresh_game_on_balance&"));
}

}  // namespace
}  // namespace wrenholt
