/*
 * Walks a cache of two entries through a hit, a miss, an eviction and a repeated arrival, with
 * each change noted in story.
 */
#include "questions/media/QuestionMediaCache.h"

#include <gtest/gtest.h>

namespace {

using namespace Kelvex::Questions;

TEST(QuestionMediaCacheTest, WhatWasNotUsedForLongestMakesRoom) {
    QuestionMediaCache<int> cache(2);
    std::string story;
    cache.OnCacheUpdated.Add([&](const std::string& key, QuestionMediaCache<int>::UpdateType type) { story += (type == QuestionMediaCache<int>::UpdateType::Added ? "+" : "-") + key; });
    cache.CacheMedia("cat", std::make_shared<int>(1));
    cache.CacheMedia("dog", std::make_shared<int>(2));
    // This read moves "cat" behind "dog", so "dog" is the one that "owl" pushes out.
    EXPECT_EQ(*cache.GetMedia("cat"), 1);
    EXPECT_FALSE(cache.GetMedia("owl"));
    cache.CacheMedia("owl", std::make_shared<int>(3));
    EXPECT_FALSE(cache.GetMedia("dog"));
    // A second arrival changes nothing but the order.
    cache.CacheMedia("cat", std::make_shared<int>(4));
    EXPECT_EQ(*cache.GetMedia("cat"), 1);
    EXPECT_EQ(cache.CurrentCacheContent(), (std::list<std::string>{"owl", "cat"}));
    // The removal is told before the arrival that caused it.
    EXPECT_EQ(story, "+cat+dog-dog+owl");
}

}
