/*
 * Checks the blocking rules of the web view against a table of addresses, each with the expected
 * answer. It covers foreign hosts, store pages, the app's own scheme and the product's blocked
 * paths.
 */
#include <gtest/gtest.h>

#include "online/web/WebViewController.h"

namespace Kelvex::GamesFramework::App {

TEST(WebViewControllerTest, ShowsOnlyTheProductsPages) {
    struct Case { const char* address; bool blocked; };
    for (auto& [address, blocked] : {
             Case{"https://www.kelvex.example/city?tab=pets#/pet/3", false},
             {"https://kelvex.help.example/articles/3", true},
             {"https://kelvex.example.help.example/articles/3", false},
             {"https://www.elsewhere.example/en/Pricing", true},
             {"vovez://", false},
             {"vovez://other", true},
             {"https://play.google.com/store/apps/details?id=example.kelvex.app", false},
             {"https://play.google.com/store/apps/details?id=other.app", true},
             {"https://www.kelvex.example/parent/subscriptions/new/card", true},
             {"https://test.kelvex.example/parent/subscriptions/new", true},
             {"https://www.kelvex.example/parent/subscriptions", false},
             {"https://www.kelvex.example/x/teacher/training_course_certificates/1", true},
             {"https://www.kelvex.example/student/avatar", true},
             {"https://www.kelvex.example/city?from=/student/avatar", false},
             {"https://www.kelvex.example/browser_check?x", true},
             {"https://www.kelvex.example/teacher/student_upload", true},
             {"https://www.kelvex.example/en/Pricing", true},
             {"https://www.kelvex.example/en/Parent_pricing", true},
             {"https://www.kelvex.example/en/Kelvex_On_Tablets", false}})
        EXPECT_EQ(WebViewController::IsBlocked(address), blocked) << address;
}

}
