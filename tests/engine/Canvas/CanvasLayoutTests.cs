/*
 * Checks how horizontal and vertical layouts place and size their children. A test builds a layout
 * under Root, fills it, mostly through Block, and runs a frame so that the layout does its work.
 * Places then turns the outcome into one string that can be compared at a glance. Where a test
 * changes something afterwards, it runs another frame before it compares again.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public class CanvasLayoutTests : CanvasTest
{
    private static SceneObject Block(SceneObject parent, float width, float height, float flexible = 0)
    {
        SceneObject block = parent.AddChild("Block");
        block.Add<LayoutElement>(e =>
        {
            e.PreferredWidth = width;
            e.PreferredHeight = height;
            e.FlexibleWidth = flexible;
        });
        return block;
    }

    /// <summary>
    /// Gives the active children in sibling order as left,top+width x height in whole pixels.
    /// OnScreen counts upwards from the bottom, so the top is 300, the height of the test screen,
    /// minus YMax.
    /// </summary>
    private static string Places(SceneObject parent) => string.Join(" ", Enumerable.Range(0, parent.Transform.ChildCount)
        .Select(i => parent.Transform.GetChild(i).Object).Where(o => o.ActiveSelf)
        .Select(o => $"{o.UiRect.OnScreen.X:0},{300 - o.UiRect.OnScreen.YMax:0}+{o.UiRect.Width:0}x{o.UiRect.Height:0}"));

    [Fact]
    public void A_row_shares_out_its_room_and_skips_what_is_switched_off()
    {
        HorizontalLayout row = Put<HorizontalLayout>(Root, 10, 10, 200, 50);
        row.Padding = new(5, 5, 5, 5);
        row.Spacing = 10;
        Block(row.Object, 30, 20);
        SceneObject second = Block(row.Object, 40, 30, flexible: 1);
        SceneObject third = Block(row.Object, 20, 60);
        Frame();
        // Inside the padding 190x40 remain. The preferred widths and two gaps take 30+40+20+20 =
        // 110, and the spare 80 goes to the one flexible block: 40+80 = 120. The third block wants
        // a height of 60 but gets the 40 there is.
        Assert.Equal("15,15+30x20 55,15+120x30 185,15+20x40", Places(row.Object));

        third.SetActive(false);
        row.Alignment = new(0, 0);
        Frame();
        Assert.Equal("15,35+30x20 55,25+150x30", Places(row.Object));

        second.Get<LayoutElement>()!.FlexibleWidth = 0;
        row.Alignment = new(1, 1);
        Frame();
        // Nothing is flexible now, so 30+10+40 = 80 stand at the right end and start at 205-80 =
        // 125. The preferred width adds the padding: 80+10 = 90.
        Assert.Equal("125,15+30x20 165,15+40x30", Places(row.Object));
        Assert.Equal(90, row.PreferredWidth);
    }

    [Theory]
    [InlineData("destroy")]
    [InlineData("move")]
    public void A_row_closes_up_when_one_leaves_it(string how)
    {
        HorizontalLayout row = Put<HorizontalLayout>(Root, 0, 0, 200, 50);
        row.ControlsWidth = row.ControlsHeight = false;
        for (int i = 0; i < 3; i++) Put<Image>(row.Object, 0, 0, 20 + 10 * i, 20);
        row.Alignment = new(0, 1);
        Frame();
        Assert.Equal("0,0+20x20 20,0+30x20 50,0+40x20", Places(row.Object));
        SceneObject first = row.Transform.GetChild(0).Object;
        if (how == "destroy") first.Destroy();
        else first.Transform.SetParent(Root.Transform);
        Frame();
        Assert.Equal("0,0+30x20 30,0+40x20", Places(row.Object));
    }

    [Fact]
    public void With_too_little_room_everybody_gives_up_the_same_share()
    {
        HorizontalLayout row = Put<HorizontalLayout>(Root, 0, 0, 75, 50);
        Block(row.Object, 100, 20);
        // This one cannot shrink below 50, so the 75 that are missing all come from the first
        // block: 100-75 = 25.
        Block(row.Object, 50, 20).Get<LayoutElement>()!.MinWidth = 50;
        Frame();
        Assert.Equal("0,0+25x20 25,0+50x20", Places(row.Object));
    }

    [Fact]
    public void A_window_grows_with_its_text()
    {
        VerticalLayout window = Put<VerticalLayout>(Root, 0, 0, 200, 10);
        window.Padding = new(10);
        window.Object.Add<FitToContent>();
        window.ExpandsWidth = true;
        Text text = window.Object.AddChild<Text>("Text");
        text.Size = 20;
        text.LineHeight = 25;
        text.Content = "One line";
        Frame();
        // One line and the padding above and below it: 10+25+10.
        Assert.Equal(45, window.UiRect.Height, 1);

        text.Content = "A text that is longer than the window is wide, so it takes several lines";
        Frame();
        Assert.InRange(text.LineCount, 3, 6);
        Assert.Equal(20 + 25 * text.LineCount, window.UiRect.Height, 1);
        Assert.False(text.IsCutOff);
    }

    [Fact]
    public void Layouts_inside_layouts_settle_in_one_frame()
    {
        VerticalLayout list = Root.AddChild<VerticalLayout>("List");
        // The list shrinks towards its upper left corner, so its rows still start at 0,0 after it
        // has fitted itself to them.
        list.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(300, 100));
        list.Object.Add<FitToContent>(f => f.Width = true);
        for (int i = 1; i <= 3; i++)
        {
            HorizontalLayout row = list.Object.AddChild<HorizontalLayout>("Row");
            row.Spacing = 5;
            for (int n = 0; n < i; n++) Block(row.Object, 20, 10 * i);
        }
        Frame();
        Assert.Equal("0,0+20x10 0,10+45x20 0,30+70x30", Places(list.Object));
        Assert.Equal(new Vector2(70, 60), list.UiRect.Size);
    }
}
