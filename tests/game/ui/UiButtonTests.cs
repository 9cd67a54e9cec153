using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

public sealed class UiButtonTests : UiFixture
{
    private readonly KrUIButton button;

    public UiButtonTests() => button = Put<KrUIButton>(b => b.longPressThreshold = 0.2f);

    [Fact]
    public void After_a_long_press_letting_go_is_no_click()
    {
        button.onClick += Tell("click");
        button.onLongPress += Tell("long");
        var press = new PointerEvent();
        Dispatch.Down(button.Object, press);
        Pass(0.3f);
        Dispatch.Up(button.Object, press);
        Dispatch.Click(button.Object, press);
        Assert.Equal(["long"], Told);
        Click(button);
        Assert.Equal(["long", "click"], Told);
    }

    [Fact]
    public void A_long_press_that_ends_elsewhere_swallows_no_later_click()
    {
        button.onClick += Tell("click");
        button.onLongPress += Tell("long");
        Dispatch.Down(button.Object, new());
        Pass(0.3f);
        Dispatch.Exit(button.Object, new());
        Dispatch.Up(button.Object, new());
        Click(button);
        Assert.Equal(["long", "click"], Told);
    }

    [Fact]
    public void Sliding_off_ends_a_long_press()
    {
        button.onLongPress += Tell("long");
        Dispatch.Down(button.Object, new());
        Dispatch.Exit(button.Object, new());
        Pass(0.3f);
        Assert.Empty(Told);
    }

    [Theory]
    [InlineData(false, false, false, false, false)]
    [InlineData(false, true, false, true, true)]
    [InlineData(false, false, true, true, false)]
    [InlineData(true, false, false, true, true)]
    public void A_disabled_button_may_keep_its_function_or_its_place(bool enable, bool keepsFunction, bool keepsNavigation,
        bool canBeReached, bool works)
    {
        button.onClick += Tell("click");
        button.SetEnabled(enable, keepsFunction, keepsNavigation);
        Assert.Equal(canBeReached, button.IsInteractable);
        Click(button);
        Dispatch.Submit(button.Object, new());
        Assert.Equal(works ? 2 : 0, Told.Count);
    }

    [Fact]
    public void A_borrowed_click_runs_the_replacement_first_and_the_button_s_own_action_once()
    {
        button.onClick += Tell("own");
        button.ReplaceListeners(UIEvents.LongPress, Tell("never"));
        Click(button);
        button.ReplaceListeners(UIEvents.Click, Tell("replacement"));
        Click(button);
        Click(button);
        Assert.Equal(["replacement", "own", "own"], Told);
    }

    [Fact]
    public void A_highlighted_button_lies_on_top_and_returns_to_its_place_when_pressed()
    {
        SceneObject row = button.Object.Parent!;
        SceneObject next = row.AddChild("Next");
        button.onClick += Tell("pressed");
        KrUIHighlightHelper.Instance.EnableHighlight(button, UIEvents.Click);
        Assert.True(Kr.KrAdministration.GamePaused);
        Assert.NotEqual(row, button.Object.Parent);
        Click(button);
        Assert.Equal([button.Object, next],
            row.Transform.ChildCount == 2 ? [row.Transform.GetChild(0).Object, row.Transform.GetChild(1).Object] : []);
        Assert.Equal(["pressed"], Told);
        Assert.False(Kr.KrAdministration.GamePaused);
    }
}
