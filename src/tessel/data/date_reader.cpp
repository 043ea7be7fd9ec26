// Takes a written date apart word by word and number by number, then sees what they can mean together.

#include <algorithm>
#include <array>
#include <charconv>
#include <vector>

#include "tessel/base/enums.h"
#include "tessel/data/dates.h"
#include "tessel/data/unicode.h"

namespace tessel {

namespace {

constexpr std::array<std::string_view, 12> months = {"January",   "February", "March",    "April",
                                                     "May",       "June",     "July",     "August",
                                                     "September", "October",  "November", "December"};
constexpr std::array<std::string_view, 7> weekdays = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                      "Thursday", "Friday", "Saturday"};

bool isAsciiDigit(char letter) {
    return letter >= '0' && letter <= '9';
}
bool isAsciiLetter(char letter) {
    return (letter | 0x20) >= 'a' && (letter | 0x20) <= 'z';
}

// Eats the text from the front. Times and zones go straight into the result, while plain numbers,
// a month's name and AM or PM are kept aside, because their meaning depends on parts that may come
// later. The settling steps join them at the end, so a reader serves for one read() only.
class DateReader {
public:
    explicit DateReader(std::string_view text) : rest_(trimmed(text)) {}

    std::optional<WrittenDate> read() {
        // Each part takes at least one character, so this ends. An empty text fails in settleDay()
        // for want of numbers.
        while (!rest_.empty())
            if (!readPart()) return std::nullopt;
        if (!settleHour() || !settleDay()) return std::nullopt;
        return result_;
    }

private:
    struct Number {
        int value = 0;
        size_t digits = 0;
        // Judged by the digits written, not by the value: "0099" is the year 99, but "99" becomes
        // 1999.
        bool isYear() const { return digits > 2; }
    };

    bool readPart() {
        char letter = rest_[0];
        if (isAsciiDigit(letter)) return readNumberOrTime();
        if (isAsciiLetter(letter)) return readWord();
        // A sign means a zone only after a time. Before it, "-" just separates, as in
        // "2024-05-03", and "+" is refused.
        if (hasTime_ && !result_.minutesAhead && (letter == '+' || letter == '-')) return readZone();
        rest_.remove_prefix(1);
        return std::string_view(" ,/-.").find(letter) != std::string_view::npos;
    }

    Number takeNumber() {
        Number number;
        // Nine digits always fit into an int; further ones are left for the next number. Without a
        // digit the value is 0 and nothing is taken.
        number.digits =
            std::min(std::find_if_not(rest_.begin(), rest_.end(), isAsciiDigit) - rest_.begin(), 9L);
        std::from_chars(rest_.data(), rest_.data() + number.digits, number.value);
        rest_.remove_prefix(number.digits);
        return number;
    }
    bool take(char letter) {
        if (!rest_.starts_with(letter)) return false;
        rest_.remove_prefix(1);
        return true;
    }

    bool readNumberOrTime() {
        Number number = takeNumber();
        // After a first time, a number before another ":" counts as part of the day, and the ":"
        // itself then fails in readPart().
        if (hasTime_ || !take(':')) {
            numbers_.push_back(number);
            return numbers_.size() <= 3;
        }
        hasTime_ = true;
        DateTime& date = result_.date;
        date.hour = number.value;
        date.minute = takeNumber().value;
        if (take(':')) date.second = takeNumber().value;
        if (take('.')) readFraction();
        return date.hour < 24 && date.minute < 60 && date.second < 60;
    }

    void readFraction() {
        // The step goes 100, 10, 1, then 0, so digits after the third are taken but add nothing:
        // ".1234" gives 123 milliseconds.
        for (int step = 100; !rest_.empty() && isAsciiDigit(rest_[0]); step /= 10) {
            result_.date.millisecond += (rest_[0] - '0') * step;
            rest_.remove_prefix(1);
        }
    }

    // "+03:00", "+0300" or "+3".
    bool readZone() {
        int sign = rest_[0] == '-' ? -1 : 1;
        rest_.remove_prefix(1);
        Number hours = takeNumber();
        if (hours.digits < 1 || hours.digits > 4) return false;
        // Three or four digits hold hours and minutes together: "0530" is 530, so 5 * 60 + 30 =
        // 330. One or two are hours alone: "3" gives 180.
        int minutes = hours.digits > 2 ? hours.value / 100 * 60 + hours.value % 100 : hours.value * 60;
        if (take(':')) minutes += takeNumber().value;
        result_.minutesAhead = sign * minutes;
        return minutes <= 14 * 60;
    }

    bool readWord() {
        size_t length = std::find_if_not(rest_.begin(), rest_.end(), isAsciiLetter) - rest_.begin();
        std::string_view word = rest_.substr(0, length);
        rest_.remove_prefix(length);

        auto is = [&](std::string_view name) { return equalIgnoringCase(word, name); };
        // Three letters are the least that tell "Mar" from "May" and "Jun" from "Jul". Longer
        // beginnings such as "Sept" fit too.
        auto shortens = [&](std::string_view name) { return length >= 3 && is(name.substr(0, length)); };
        if (is("T")) return true;
        if (is("Z") || is("GMT") || is("UTC")) {
            result_.minutesAhead = 0;
            return true;
        }
        if (is("AM") || is("PM")) {
            half_ = is("PM") ? 12 : 0;
            return true;
        }
        // A weekday is skipped without checking that it fits the date.
        if (std::any_of(weekdays.begin(), weekdays.end(), shortens)) return true;
        // An unknown word finds the end of the list, which makes 13 and is refused below.
        month_ = static_cast<int>(std::find_if(months.begin(), months.end(), shortens) - months.begin()) + 1;
        return month_ <= 12;
    }

    bool settleHour() {
        int& hour = result_.date.hour;
        if (!half_) return true;
        if (hour < 1 || hour > 12) return false;
        // The remainder turns 12 into 0 first: 12 AM gives 0, 12 PM gives 12 and 3 PM gives 15.
        hour = hour % 12 + *half_;
        return true;
    }

    bool settleDay() {
        // The named month goes where a written number would stand: "3 May 2024" becomes 5, 3, 2024
        // and "2024 May 3" becomes 2024, 5, 3. Its two digits keep it from passing for a year.
        if (month_) numbers_.insert(numbers_.begin() + (yearIsFirst() ? 1 : 0), Number{month_, 2});
        if (numbers_.size() != 3) return false;
        // Brings 2024, 5, 3 into the order 5, 3, 2024 that is read below.
        if (yearIsFirst()) std::rotate(numbers_.begin(), numbers_.begin() + 1, numbers_.end());

        // Without a leading year the month comes first: "3/4/2024" is the 4th of March.
        auto [month, day, year] = std::array{numbers_[0], numbers_[1], numbers_[2]};
        // Short years run from 1930 to 2029: "29" is 2029, "30" is 1930.
        if (!year.isYear()) year.value += year.value < 30 ? 2000 : 1900;
        if (year.value < 1 || year.value > 9999) return false;
        DateTime& date = result_.date;
        date.year = year.value;
        date.month = month.value;
        date.day = day.value;
        return toUtcDate(fromUtcDate(date)) == date;  // the 30th of February comes back as another day
    }
    bool yearIsFirst() const { return !numbers_.empty() && numbers_[0].isYear(); }

    // Only a view, so the text must last as long as the reader.
    std::string_view rest_;
    WrittenDate result_;
    std::vector<Number> numbers_;  // but for the time
    int month_ = 0;                // given as a word
    std::optional<int> half_;      // the hours that "AM" or "PM" add
    bool hasTime_ = false;
};

}  // namespace

std::optional<WrittenDate> readDate(std::string_view text) {
    return DateReader(text).read();
}

}  // namespace tessel
