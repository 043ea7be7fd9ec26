/*
 * Holds the XML reader, writer and element handles to their behaviour on good, broken and huge
 * input. Text goes through XmlDocument::fromText, which repairs or ignores mistakes instead of
 * throwing, and comes back through toString. XmlElement and XmlNode are light handles onto the
 * tree that can also be empty, and several tests depend on what such a handle still answers after
 * its document or parent is gone.
 */
#include <gtest/gtest.h>

#include "core/data/tag_escaper.h"
#include "core/data/xml_document.h"
#include "tessel/base/errors.h"

using namespace wrenholt;
using tessel::Json;

static std::string repeated(std::string_view text, size_t times) {
    std::string result;
    for (size_t i = 0; i < times; ++i)
        result += text;
    return result;
}

// How a text is understood shows in how it is written again.
TEST(Xml, readsWhateverComes) {
    // An end tag counts only if it names the innermost open element, in any case of letters;
    // otherwise it is dropped. So </a> is ignored while b is open, and c lands inside b. What is
    // still open at the end is closed there. A < that starts no tag is plain text.
    const struct {
        // A quote doubled inside a value stands for one: 'x''y' is x'y, and a lone " is written as
        // """". A hyphen ends a name, and the rest of that tag is lost, so my-tag x='1' leaves
        // just my. An attribute given twice leaves the whole document without nodes.
        std::string read, written;
    } cases[] = {
        {"", ""},
        {R"(<?xml version="1.0" encoding="utf-8"?><game_data><error>x</error></game_data>)",
         R"(<?xml version="1.0" encoding="utf-8" ?><game_data><error>x</error></game_data>)"},
        {"<a>\n <b/>\n</a>", "<a>\n <b />\n</a>"},
        {"<a><b></a><c/>", "<a><b><c /></b></a>"},
        {"<a>x</A>y", "<a>x</a>y"},
        {"</a></[Root]></>x", "x"},
        {"<a>1 < 2 <</a>", "<a>1 < 2 <</a>"},
        {"<my-tag x='1'>", "<my />"},
        {R"(<a data-x="1">)", "<a data />"},
        {"<a b=-5 c>", "<a b=\"\" />"},
        {"<a b c=1 d='x''y' e='\"'/>", R"(<a b c="1" d="x'y" e="""" />)"},
        {"<a b=''''''>", "<a b=\"''\" />"},
        {"<a b='x", "<a b=\"x\" />"},
        {"<a b = \"1\"\u00A0\u00FC=2 >", "<a b=\"1\" \u00FC=\"2\" />"},
        {"<a></a><b> </b>", "<a /><b> </b>"},
        {"<![cdata[<x>]]><!-- c --><!---->", "<![CDATA[<x>]]><!-- c --><!---->"},
        {"<!DOCTYPE html><a/>", "<!DOCTYPE html><a /></!DOCTYPE>"},
        {"<?XML a='1'?>x", "<?XML a=\"1\">x</?XML>"},
        {"<?xml a='1'", "<?xml a=\"1\" ?>"},
        {"x<!-- no end", "x<!-- no end-->"},
        {"<", "<"},
        {"a</x>b</x>c<", "abc<"},
        {std::string("<a\0b='1'>\0</a>", 14), std::string("<a>\0</a>", 8)},
        // No nodes at all.
        {"<a/><b x='1' x='2'/>", ""},
    };
    for (const auto& [read, written] : cases) {
        SCOPED_TRACE(read);
        XmlDocument document = XmlDocument::fromText(read);
        EXPECT_EQ(document.toString(), written);
        // The text as read is kept next to the tree, even when no nodes came of it.
        EXPECT_EQ(document.innerXml(), read);
        // What was written must read back to the same text, so repairing happens once and then
        // settles.
        EXPECT_EQ(XmlDocument::fromText(written).toString(), written);
    }
}

TEST(Xml, findsElementsOfAnyDepthAndChildrenByExactName) {
    XmlDocument answer = XmlDocument::fromText(
        "<?xml?><GAME_DATA><users><user id='1'><user id='2'/></user>text<User id='3'/></users>"
        "<user id='4'/></GAME_DATA>");
    // Searches through the whole tree ignore the case of letters, while those among children need
    // the exact name.
    XmlElement data = answer.getFirstElementWithTagName("game_data");
    EXPECT_EQ(data.name(), "GAME_DATA");
    EXPECT_FALSE(data.parentNode());

    std::string ids;
    for (const XmlElement& user : answer.getAllElementsWithTagName("user"))
        ids += user.get("id");
    // The order is that of the text, with an element before what it holds: 2 lies inside 1 and
    // comes before 3.
    EXPECT_EQ(ids, "1234");

    XmlElement users = data.getChildByName("users");
    EXPECT_EQ(users.parentNode(), data);
    EXPECT_EQ(users.nextNode().toString(), "<user id=\"4\" />");
    // childrens() gives only elements, children() the text between them as well.
    EXPECT_EQ(users.childrens().size(), 2u);
    EXPECT_EQ(users.children().size(), 3u);
    EXPECT_EQ(users.getChildsByName("user").size(), 1u);
    EXPECT_FALSE(data.hasChildWithName("Users"));

    EXPECT_FALSE(answer.hasElementWithTag("error"));
    EXPECT_FALSE(answer.hasElementWithTag(""));
    // Asking for the first element throws when there is none, so hasElementWithTag or findElement
    // suits a tag that may be missing.
    EXPECT_THROW(answer.getFirstElementWithTagName("error"), tessel::ArgumentError);
    EXPECT_THROW(data.getAttribute("id"), tessel::ArgumentError);
    auto isText = [](const XmlNode& node) { return node.nodeType() == XmlNodeType::XmlText; };
    EXPECT_EQ(answer.find(isText).size(), 1u);
}

TEST(Xml, readsAttributesAsTheCallerNeedsThem) {
    XmlElement user;
    {
        // The document ends with this block, while the element found in it is used for the rest of
        // the test.
        XmlDocument answer = XmlDocument::fromText(
            R"(<user id=" 7 " exp="9000000000" new="TRUE" speed="1.5" name="a &amp; b" pets='{"cat": 2}'/>)");
        user = answer.findElement("user");
    }  // the element keeps what it needs
    EXPECT_EQ(user.get<int>("id"), 7);
    EXPECT_EQ(user.get<int64_t>("exp"), 9'000'000'000);
    EXPECT_TRUE(user.get("new", false));
    EXPECT_EQ(user.get("speed", 0.0f), 1.5f);
    // Entities in attributes are not decoded, unlike those in text().
    EXPECT_EQ(user.get("name"), "a &amp; b");
    EXPECT_EQ(user.get<Json>("pets")["cat"].asInt(), 2);

    // A failed read leaves the variable alone, so it can hold the default beforehand. It fails for
    // a missing attribute, for text that is no number, and for 9'000'000'000, which does not fit
    // an int.
    int level = 5;
    EXPECT_FALSE(user.read("level", level));
    EXPECT_FALSE(user.read("name", level));
    EXPECT_FALSE(user.read("exp", level));
    EXPECT_EQ(level, 5);
    EXPECT_EQ(user.get("Id", 3), 3);
    EXPECT_EQ(user.get("nick", "none"), "none");

    // An empty handle can be read like an element without content, so calls may be chained without
    // checking each step. Only changing it throws.
    XmlElement nobody;
    EXPECT_THROW(nobody.setAttribute("id", 3), tessel::ArgumentError);
    EXPECT_FALSE(nobody);
    EXPECT_EQ(nobody.getChildByName("a").get("id", 3), 3);
    EXPECT_EQ(nobody.name() + nobody.innerText() + nobody.text() + nobody.toString(), "");
    EXPECT_TRUE(nobody.childrens().empty() && nobody.children().empty() && nobody.attributes().empty());
    EXPECT_FALSE(nobody.parentNode() || nobody.nextNode() || nobody.prevNode());
}

TEST(Xml, tellsWhatAReaderShouldSee) {
    XmlElement error =
        XmlDocument::fromText("<a>x &amp;lt; <!--c--><b>&#39;</b><![CDATA[d]]>y</a>").findElement("a");
    // Decoding happens once, so &amp;lt; becomes &lt; and not <. The text of inner elements is
    // included, comments and CDATA are left out, and &#39; is not among the decoded entities.
    EXPECT_EQ(error.text(), "x &lt; &#39;y");
    EXPECT_EQ(error.innerText(), "x &amp;lt; <!--c--><b>&#39;</b><![CDATA[d]]>y");

    std::string all;
    for (char character = 1; character < 127; ++character)
        all += character;
    EXPECT_EQ(TagEscaper::decode(TagEscaper::encode(all)), all);
    // The backspace character is written as &nbsp; and decoded to itself again, which the round
    // trip over characters 1 to 126 needs.
    EXPECT_EQ(TagEscaper::encode("\"&\b"), "&quot;&amp;&nbsp;");
}

TEST(Xml, isBuiltAndChanged) {
    XmlElement task("task");
    task.addAttribute("id", 5);
    task.addAttribute("isNew", true);
    task.setAttribute("name", "say \"hi\"");
    // Setting replaces the value and keeps the place, so id is still written first. Adding a name
    // that exists throws instead.
    task.setAttribute("id", int64_t(-9'000'000'000));
    EXPECT_THROW(task.addAttribute("id", 1), tessel::ArgumentError);
    XmlElement goal = task.addChild("goal");
    XmlElement last = task.addChild("last");
    goal.setText("1 < 2");
    const std::string written =
        R"(<task id="-9000000000" isNew="True" name="say ""hi"""><goal>1 &lt; 2</goal><last /></task>)";
    EXPECT_EQ(task.toString(), written);
    EXPECT_EQ(XmlDocument::fromText(written).findElement("task").get("name"), "say \"hi\"");

    // Removing an attribute that is not there does nothing, while removing a child that is not
    // there throws.
    goal.removeAttribute("nothing");
    task.removeAttribute("id");
    task.removeAttribute("name");
    task.remove(goal);
    EXPECT_THROW(task.remove(goal), tessel::OutOfRangeError);
    // The removed element lives on through its handle and keeps its text.
    EXPECT_EQ(goal.text(), "1 < 2");
    EXPECT_EQ(last.prevNode(), XmlNode());
    EXPECT_EQ(task.toString(), R"(<task isNew="True"><last /></task>)");

    // The markup is read as leniently as a document: the stray </task> is dropped, joining x and y
    // into one text, and b is closed.
    task.setHtml("<a/>x</task>y<b>");
    EXPECT_EQ(task.innerText(), "<a />xy<b />");
    XmlNode text = task.childrens()[0].nextNode();
    text.setText("&");
    EXPECT_EQ(task.innerText(), "<a />&amp;<b />");
    // The doubled attribute yields no nodes, and the old content is gone all the same.
    task.setHtml("<a x='' x=''>");
    EXPECT_EQ(task.innerText(), "");
    task.setText("");
    EXPECT_TRUE(task.children().empty());
}

// Each of these takes a moment, or would take minutes or the whole stack.
TEST(Xml, takesWhatIsMadeToHarm) {
    const size_t many = 1'000'000;
    std::string attributes;
    for (size_t i = 0; i < many / 4; ++i)
        attributes += " a" + std::to_string(i);

    // A million open elements: reading, writing, searching or freeing them by recursion would use
    // up the stack.
    XmlDocument deep = XmlDocument::fromText(repeated("<a>", many) + "x");
    EXPECT_EQ(deep.findElement("a").text(), "x");
    // Each level is written as <a></a>, 7 characters, with the single x in the middle.
    EXPECT_EQ(deep.toString().size(), many * 7 + 1);
    EXPECT_EQ(deep.getAllElementsWithTagName("a").size(), many);
    EXPECT_EQ(XmlDocument::fromText(repeated("x</b>", many)).toString().size(), many);
    // With 250'000 names, comparing each to all earlier ones would take about 31 billion steps, so
    // finding doubled names needs something faster.
    EXPECT_EQ(XmlDocument::fromText("<a" + attributes + ">").findElement("a").attributes().size(), many / 4);
    // The repeated a9 comes last, and the whole tag is still given up.
    EXPECT_FALSE(XmlDocument::fromText("<a" + attributes + " a9>").hasElementWithTag("a"));
    EXPECT_EQ(XmlDocument::fromText("<a b='" + repeated("''", many)).findElement("a").get("b").size(), many);
}
