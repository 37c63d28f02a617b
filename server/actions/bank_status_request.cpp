/*
 * Tells every caller that the bank isn't available, with an empty message.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::BankStatus) { return Value::dictionary({{"bankAvailable", 0}, {"message", ""}}); }
}
