/*
 * Pins down the text side of the core: stored hashes, name lookup, search filters and the JSON
 * reader and writer. Most expectations are literal values, because saved data and written files
 * depend on the exact result. The JSON tests go through JSONUtilities.Parse and the Write helper,
 * which turns a value back into text, so that reading can be judged by what is written afterwards.
 * Input that is nested too deeply has to end in an exception, as a stack overflow would take the
 * test process with it.
 */
using System.Text;
using Kr;
using Kr.JSON;
using Kr.MachineSystem;

namespace Game.Tests;

public class CoreTextTests
{
    /// <summary>
    /// The last two rows share a hash: the text after a zero character does not count. A change to
    /// these numbers would break the link to hashes that were stored earlier.
    /// </summary>
    [Theory]
    [InlineData("", 371857150)]
    [InlineData("abc", 1099313834)]
    [InlineData("abc\0def", 1099313834)]
    public void Stored_hashes_never_change(string text, int hash) => Assert.Equal(hash, text.GetPersistentHashCode());

    [Fact]
    public void Names_are_found_by_a_cheap_hash()
    {
        var names = new StringIndexKeyComparer();
        Assert.Equal((8820, 0, 0), (names.GetHashCode("a"), names.GetHashCode(""), names.GetHashCode(null)));
        // Both texts have the same length, first and last character, so a comparison has to look
        // at the middle to tell them apart.
        Assert.False(names.Equals("abc", "adc"));
        Assert.True("Großer Kran".IgnoreCaseContains("KRAN"));
    }

    /// <summary>
    /// The flags at the end of a row are the results for text, date, number and enum flags. The
    /// numbers compare 6 with 5, so GREATER_THAN holds. The two dates name the same minute, and
    /// equal dates satisfy EQUALS, GREATER_THAN and LESS_THAN alike.
    /// </summary>
    [Theory]
    [InlineData(ConditionOperator.EQUALS, "==", false, true, false, false)]
    [InlineData(ConditionOperator.CONTAINS, "{}", true, false, false, true)]
    [InlineData(ConditionOperator.GREATER_THAN, ">", false, true, true, false)]
    [InlineData(ConditionOperator.LESS_THAN, "<", false, true, false, false)]
    [InlineData(ConditionOperator.NOT_EQUALS, "!=", true, false, true, true)]
    [InlineData(ConditionOperator.NOT_CONTAINS, "!{}", false, false, false, false)]
    public void Conditions_of_a_filter(ConditionOperator condition, string label, bool text, bool date, bool number, bool flags)
    {
        using var log = new RecordedLog();
        var filter = new KrSearchFilter
        {
            condition = condition, caseSensitive = false,
            compareStringValue = "CRANE", compareIntValue = 5, enumCompareValue = KrMachineState.Drive,
        };
        Assert.Equal(text, filter.StringCompare("tower crane"));
        Assert.Equal((number, number), (filter.IntCompare(6), filter.FloatCompare(6)));
        Assert.Equal(flags, filter.FlagsEnumCompare(KrMachineState.Active));
        filter.compareStringValue = "24.12.2024 18:30";
        Assert.Equal(date, filter.DateCompare("24.12.2024 18:30:00"));
        Assert.Equal(label, condition.ToLabelString());
        // Five comparisons ran above. With EQUALS and NOT_EQUALS they leave no message, with the
        // other operators exactly one in total.
        Assert.Equal(condition is ConditionOperator.EQUALS or ConditionOperator.NOT_EQUALS ? 0 : 1, log.Messages.Count);
    }

    [Fact]
    public void Dates_are_read_day_first()
    {
        var filter = new KrSearchFilter { condition = ConditionOperator.LESS_THAN, compareStringValue = "2.10.2024" };
        // Read day first this is 10 February, which lies before 2 October. Read month first it
        // would be 2 October against 10 February, and the answer would turn round. A text that is
        // no date gives false and does not throw.
        Assert.True(filter.DateCompare("10.02.2024"));
        Assert.False(filter.DateCompare("03.10.2024"));
        Assert.False(filter.DateCompare("soon"));
        Assert.Equal("2.10.2024", new KrSearchFilter(filter).compareStringValue);
    }

    /// <summary>A stranger's file may hold any text. A full stack ends the program, and nothing can catch that.</summary>
    [Theory]
    [InlineData("1e")]
    [InlineData("[")]
    [InlineData("{\"a\":")]
    public void A_json_text_of_nothing_but_beginnings_fails(string beginning)
    {
        string text = "{\"a\":" + string.Concat(Enumerable.Repeat(beginning, 1_000_000));
        Assert.Throws<InsufficientExecutionStackException>(() => JSONUtilities.Parse(text));
    }

    [Fact]
    public void Json_is_written_in_its_fixed_form()
    {
        var root = new JSONObject();
        var list = new JSONArray();
        list.Add(1);
        list.Add(0.1);
        list.Add(null);
        root.Add("a", list);
        root.Add("path", "x/\"ä\"\t");
        root.Add("small", 0.00001f);
        root.Add("empty", new JSONObject());
        // Setting a key that exists must replace its value in place: "a" still comes first in the
        // output, and Add with the same key would be an error.
        root.SetValue("a", list);

        Assert.Equal("""{"a":[1,0.1,null],"path":"x\/\"ä\"\t","small":1E-05,"empty":{}}""", Write(root, false));
        // The pretty form is fixed down to the empty object, which has a blank line between its
        // braces.
        Assert.Equal(
            "{\n\t\"a\": [\n\t\t1,\n\t\t0.1,\n\t\tnull\n\t],\n\t\"path\": \"x\\/\\\"ä\\\"\\t\",\n\t\"small\": 1E-05,\n\t\"empty\": "
                + "{\n\n\t}\n}",
            Write(root, true));
        Assert.Equal(Write(root, true), Write(JSONUtilities.Parse(Write(root, true)), true));
    }

    private static string Write(JSONValue value, bool pretty)
    {
        var stream = new MemoryStream();
        JSONUtilities.ToStream(value, stream, pretty);
        return Encoding.UTF8.GetString(stream.ToArray());
    }

    [Theory]
    [InlineData("2.0", "2")]
    [InlineData("-2.5", "-2.5")]
    [InlineData("1e3", "1000")]
    [InlineData("25E-1", "2.5")]
    [InlineData("\"\\u00e9\\x!\\n\"", "\"é!\\n\"")]
    [InlineData("[true , false,[ ] ]", "[true,false,[]]")]
    public void Json_values_are_read(string text, string meaning) =>
        Assert.Equal($"{{\"v\":{meaning}}}", Write(JSONUtilities.Parse($" {{ \"v\" : {text} }}"), false));

    /// <summary>
    /// A null problem means that the text is accepted. The comma between members may be missing and
    /// one may stand right before the closing brace, but a blank after that last comma makes the
    /// reader expect a name. In 1e+3 the number ends before the plus sign, so the reader expects
    /// the quote of the next name there.
    /// </summary>
    [Theory]
    [InlineData("""{"a":1 "b":2}""", null)]
    [InlineData("""{"a":1,"b":2,}""", null)]
    [InlineData("""{"a":1,"b":2, }""", "Expected \" but actual value was }")]
    [InlineData("""{"a",1}""", "Expected : but actual value was ,")]
    [InlineData("[1]", "Expected { but actual value was [")]
    [InlineData("""{"a":tru3}""", "Expected e but actual value was 3")]
    [InlineData("""{"a":[x]}""", "Expected a value but actual value was x")]
    [InlineData("""{"a":1e+3}""", "Expected \" but actual value was +")]
    [InlineData("""{"a":"\u00g0"}""", "Expected value between a and f but actual value was g")]
    [InlineData("""{"a":1""", "Cannot read past the end")]
    public void Json_forgives_missing_commas_only(string text, string? problem)
    {
        if (problem is null) Assert.Equal((1, 2), (JSONUtilities.Parse(text)["a"].AsInt(), JSONUtilities.Parse(text)["b"].AsInt()));
        else Assert.Equal(problem, Assert.ThrowsAny<Exception>(() => JSONUtilities.Parse(text)).Message);
    }

    [Fact]
    public void A_text_of_nothing_but_brackets_does_not_end_the_game() =>
        Assert.ThrowsAny<Exception>(() => JSONUtilities.Parse("{\"a\":" + new string('[', 1_000_000)));

    [Fact]
    public void Missing_json_members_are_named()
    {
        JSONObject root = JSONUtilities.Parse("""{"a":[1.5]}""");
        Assert.Equal(1.5f, root["a"][0].AsFloat());
        Assert.Equal("Key b is not present in jsonobject", Assert.Throws<KeyNotFoundException>(() => root["b"]).Message);
        // The upper end in the message is the number of elements and is itself out of range: a
        // list of one has the index 0.
        Assert.Equal("Given index 1 is not in the possible range from 0 to 1",
            Assert.Throws<IndexOutOfRangeException>(() => root["a"][1]).Message);
        Assert.Throws<ArgumentException>(() => JSONUtilities.Parse("""{"a":1,"a":2}"""));
    }
}
