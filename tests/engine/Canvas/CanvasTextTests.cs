/*
 * Checks how text is parsed, broken into lines, measured and judged for legibility. The tests of
 * line breaks do without the canvas: they run the parser and the breaker directly, mostly through
 * Lines, and often derive the width from Pen.Measure so that it follows the font. Tests of the
 * Text component and of TextCheck place real objects through Write and Put. In the expected lines
 * a bar separates two runs, and spaces between words do not appear.
 */
using System.Numerics;
using Kr.Engine;
using SkiaSharp;

namespace Engine.Tests;

public class CanvasTextTests : CanvasTest
{
    private Text Write(string content, float width = 200, float height = 100)
    {
        Text text = Put<Text>(Root, 0, 0, width, height);
        text.Size = 20;
        text.LineHeight = 24;
        text.Content = content;
        return text;
    }

    private static List<string> Lines(string content, float width, bool rich = true)
    {
        var pieces = new List<TextPiece>();
        new TextParser(content, Fonts.Regular, 20, pieces).Run(rich);
        var lines = new TextLines();
        lines.Break(pieces, 20, width);
        // The runs of all lines lie in one list, and a line names its part of it by first run and
        // count. A line without runs gives an empty string.
        return [.. lines.Lines.Select(l => string.Join('|', lines.Runs.Skip(l.FirstRun).Take(l.RunCount).Select(r => r.Text)))];
    }

    [Theory]
    [InlineData("Take the <color=#FFCC00>excavator</color>.", 110, "Take|the", "excavator|.")] // a tag is no place to break
    [InlineData("The bypass: Umgehungs\u00adstraßen\u00adbau", 140, "The|bypass:", "Umgehungsstraßenbau")]
    [InlineData("Umgehungs\u00adstraßen\u00adbau", 160, "Umgehungsstraßen-", "bau")]
    [InlineData("one\n\ntwo", 500, "one", "", "two")]
    [InlineData("5 < 6 <unknown> <b>x</b>", 500, "5|<|6|<unknown>|x")]
    [InlineData("Press <sprite= name=\"xbox_btn_A\"/> or <sprite= name=\"xbox", 500, "Press|\ufffc|or|<sprite=|name=\"xbox")]
    public void Breaks_lines_where_a_reader_expects_it(string content, float width, params string[] lines) =>
        Assert.Equal(lines.Select(l => l.Replace("\u00ad", "")), Lines(content, width).Select(l => l.Replace("\u00ad", "")));

    /// <summary>
    /// The width is one pixel less than the text without its last sign, so at least the last two
    /// signs must move down. What else moves with them depends on which signs may end or begin a
    /// line.
    /// </summary>
    [Theory]
    [InlineData("挖掘基坑。", "挖|掘|基", "坑。")] // not before a closing mark
    [InlineData("まず「穴」", "ま|ず", "「穴」")]  // not behind an opening one
    [InlineData("山をちょっと", "山|を", "ちょっ|と")] // not before a small letter
    public void Chinese_and_Japanese_break_between_most_signs(string content, params string[] lines) =>
        Assert.Equal(lines, Lines(content, Pen.Measure(content[..^1], Fonts.Regular, 20) - 1));

    /// <summary>
    /// If the signs are equally wide, 0.8 of twelve leaves room for nine, yet the first line ends
    /// after eight so that 右側 stays whole. The bars are dropped because only the line ends matter
    /// here.
    /// </summary>
    [Theory]
    [InlineData("ここでブレーキは右側だよ", 0.8f, "ここでブレーキは", "右側だよ")] // not in the middle of a word
    [InlineData("土，挖掘基坑要小心", 0.7f, "土，挖掘基坑", "要小心")]               // the phrase would leave the line nearly empty
    [InlineData("挖掘基坑，要小心", 0.8f, "挖掘基坑，", "要小心")]
    public void A_line_of_Chinese_or_Japanese_ends_with_a_phrase(string content, float share, params string[] lines) =>
        Assert.Equal(lines, Lines(content, Pen.Measure(content, Fonts.Regular, 20) * share).Select(static l => l.Replace("|", "")));

    /// <summary>"「<sprite" was taken for a word, and the key's picture for text.</summary>
    [Theory]
    [InlineData("押す「<sprite= name=\"key\"/>」", "押|す", "「|\ufffc|」")]
    [InlineData("まず<b>穴</b>。", "ま|ず", "穴|。")]
    [InlineData("It costs <b>8,400</b> ₵r", "It|costs", "8,400|₵r")]
    public void A_tag_parts_no_mark_or_currency_from_its_word(string content, params string[] lines)
    {
        // This is an estimate, as the expected lines are joined without a space between them.
        // Three quarters of it is too little for one line, so a break has to come.
        float whole = Pen.Measure(string.Concat(lines).Replace("|", " "), Fonts.Regular, 20);
        Assert.Equal(lines, Lines(content, whole * 0.75f));
    }

    [Fact]
    public void An_amount_that_moves_to_the_next_line_keeps_the_space_before_its_currency()
    {
        var pieces = new List<TextPiece>();
        new TextParser("It costs 480 ₵r", Fonts.Regular, 20, pieces).Run(isRich: true);
        var lines = new TextLines();
        // The amount alone would still fit into this width but its currency would not, so both
        // move down together. The space between them must then count in the width of the last
        // line.
        lines.Break(pieces, 20, Pen.Measure("It costs 480", Fonts.Regular, 20) + 1);
        Assert.Equal(Pen.Measure("480 ₵r", Fonts.Regular, 20), lines.Lines[^1].Width, 0.1f);
    }

    /// <summary>
    /// Only the capital of the dotted i differs between the two cases. The ß and the tag names stay
    /// as they are.
    /// </summary>
    [Theory]
    [InlineData(false, "KIES <b>İIß</b> ТИР")]
    [InlineData(true, "KİES <b>İIß</b> ТИР")]
    public void Capitals_follow_the_language_and_leave_tags_alone(bool isTurkish, string capitals)
    {
        Capitals.KeepDots = isTurkish;
        string written = Capitals.Of("kies <b>İıß</b> тир");
        // The switch is static, so it is set back before the assertion, which may end the test.
        Capitals.KeepDots = false;
        Assert.Equal(capitals, written);
    }

    [Fact]
    public void Takes_the_largest_size_that_fits()
    {
        Text text = Write("A long name for a small place", 120, 24);
        text.Wraps = false;
        text.IsAutoSized = true;
        text.MinSize = 5;
        text.MaxSize = 20;
        // No frame runs in this test, so FittedSize and IsCutOff have to answer for the values
        // just set.
        Assert.InRange(text.FittedSize, 8, 12);
        Assert.False(text.IsCutOff);
        text.UiRect.Width = 400;
        Assert.Equal(20, text.FittedSize);
        text.MinSize = 18;
        // Even the smallest allowed size is too wide now, so the text is cut off instead of
        // shrinking further.
        text.UiRect.Width = 60;
        Assert.True(text.IsCutOff);
    }

    [Theory]
    [InlineData(FontWeight.Light)]
    [InlineData(FontWeight.Bold)]
    public void Another_face_takes_no_more_room_than_the_games_own(FontWeight weight)
    {
        // The test needs a machine that has the heavy font file at the path below.
        Font own = weight == FontWeight.Bold ? Fonts.Bold : Fonts.Light;
        using SKTypeface wide = SKTypeface.FromFile("/usr/share/fonts/truetype/roboto/unhinted/RobotoTTF/Roboto-Black.ttf");
        Font other = Fonts.Substitute(wide, weight);
        // The substitute may come out up to a fifth narrower than the game's own face, but no more
        // than 4 percent wider, so that places made for the one also hold the other.
        foreach (string text in (string[])["Retract the highlighted parts first.", "COMPANY", "1 250 000", "Baggerfeld"])
            Assert.InRange(Pen.Measure(text, other, 30), Pen.Measure(text, own, 30) * 0.8f, Pen.Measure(text, own, 30) * 1.04f);
        Assert.Equal(own.LineHeight, other.LineHeight, 0.01f);
    }

    [Fact]
    public void Measures_money_with_its_sign_and_foreign_letters()
    {
        // The currency sign must be exactly as wide as the C it is compared with.
        Assert.Equal(Pen.Measure("500 Cr", Fonts.Bold, 30), Pen.Measure("500 ₵r", Fonts.Bold, 30), 0.01f);
        Assert.True(Pen.Measure("ığİŞ Привет", Fonts.Regular, 30) > 100);
        Assert.Equal(0, Pen.Measure("", Fonts.Regular, 30));
    }

    [Fact]
    public void Finds_texts_that_are_cut_off_or_hard_to_read()
    {
        Image plate = Put<Image>(Root, 0, 0, 400, 300);
        plate.Color = Color.Hex(0x161513);
        Write("Good").Color = Color.White;
        Text grey = Write("Grey on black");
        grey.Color = Color.Hex(0x444444);
        grey.Place = TextPlace.Top;
        Text wide = Write("Much too long for its place", 60, 24);
        wide.Wraps = false;
        Text gone = Write("Out of sight");
        // Starts 400 below the top of a screen that is 300 high, so nothing of it can be seen.
        gone.UiRect.Cover(new(0, 400, 200, 100));
        Button off = PutButton(200, 200);
        // The label of a button that is switched off may be faint, so the check must not report
        // it.
        off.Interactable = false;
        Text faint = off.Object.AddChild<Text>("Label");
        faint.Content = "Off";
        faint.Color = Color.Hex(0x333333);
        faint.Size = 12;
        Frame();

        List<string> faults = TextCheck.Run();
        Assert.Equal(3,
            faults.Count(f => f.Contains("Grey") || f.StartsWith("cut off: 'Much", StringComparison.Ordinal)
                || f.StartsWith("outside", StringComparison.Ordinal)));
        Assert.DoesNotContain(faults, f => f.Contains("Good") || f.Contains("Off"));

        // Scrolling text still counts as cut off unless the caller says that scrolling is
        // acceptable.
        wide.Overflow = TextOverflow.Scroll;
        Frame();
        Assert.Contains(TextCheck.Run(), IsCutOff);
        Assert.DoesNotContain(TextCheck.Run(acceptsScrolling: true), IsCutOff);

        static bool IsCutOff(string fault) => fault.StartsWith("cut off", StringComparison.Ordinal);
    }

    [Fact]
    public void What_gives_way_to_the_world_is_hard_to_read_only_while_it_is_faded()
    {
        Text keys = Write("Keys");
        keys.Color = Color.Hex(0x444444);
        CanvasGroup group = keys.Object.Add<CanvasGroup>();
        group.Alpha = 0.3f;
        Frame();
        Assert.Single(TextCheck.Run());
        // A faded text is excused once its group gives way. At full alpha the excuse ends, and the
        // dark colour itself is reported again.
        group.GivesWay = true;
        Assert.Empty(TextCheck.Run());
        group.Alpha = 1;
        Frame();
        Assert.Single(TextCheck.Run());
    }
}
