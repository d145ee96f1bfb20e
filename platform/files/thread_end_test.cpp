#include <algorithm>
#include <array>
#include <thread>

#include <gtest/gtest.h>

namespace {

int wholeAtTheEnd = 0; // on Windows the memory once went first, and programs crashed at the end of a thread

struct Own {
    std::array<int, 16> numbers;
    Own() { numbers.fill(7); }
    ~Own() { wholeAtTheEnd += std::ranges::count(numbers, 7) == 16; }
};

thread_local Own one;
thread_local Own another;

} // namespace

TEST(Threads, DestructorsFindTheirVariablesWhole)
{
    std::thread([] { one.numbers[0] = another.numbers[0]; }).join();
    EXPECT_EQ(wholeAtTheEnd, 2);
}
