/*
 * Checks the arithmetic of rectangles: anchors, offsets, pivot, change of parent, scaling with the
 * screen and the way from a local point to the screen and back. The tests place rectangles under
 * the 400x300 root canvas and compare through Near, which allows for rounding. Margins and Cover
 * count from the top, but positions on the screen count from the bottom, so expected heights have
 * to be converted.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public class UiRectTests : CanvasTest
{
    private static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"expected {expected}, but it is {actual}");

    [Fact]
    public void Keeps_its_distances_when_the_parent_grows()
    {
        UiRect frame = Root.AddChild("Frame").UiRect, inner = frame.Object.AddChild("Inner").UiRect;
        frame.Cover(new(100, 50, 200, 100));
        inner.Stretch(left: 10, top: 20, right: 30, bottom: 40);
        // The size is 200-10-30 by 100-20-40. The frame's lower edge lies at 300-50-100 = 150 on
        // the screen, and the bottom margin of 40 makes 190.
        Near(new(160, 40), inner.Size);
        Near(new(110, 190), inner.OnScreen.Position);

        frame.Cover(new(100, 50, 250, 200));
        Near(new(210, 140), inner.Size);
        Near(new(110, 90), inner.OnScreen.Position);
        // Offsets run from the anchors to the corners, so the right and top margins appear as
        // negative numbers.
        Near(new(10, 40), inner.OffsetMin);
        Near(new(-30, -20), inner.OffsetMax);
    }

    [Fact]
    public void Stored_values_written_in_order_bring_back_the_same_rectangle()
    {
        UiRect rect = Root.AddChild("Rect").UiRect;
        rect.AnchorMin = new(0.2f, 0.1f);
        rect.AnchorMax = new(0.7f, 0.1f);
        rect.Pivot = new(0.25f, 1);
        rect.OffsetMin = new(5, 7);
        rect.OffsetMax = new(-9, 60);
        // The anchors span 80 to 280 across the canvas, and the offsets take 5 and 9 off that,
        // which gives 186x53 at 85,37.
        Rect before = rect.OnScreen;
        Vector2 position = rect.AnchoredPosition;
        Vector2 max = rect.AnchorMax;
        Vector2 min = rect.AnchorMin;
        Vector2 offsetMax = rect.OffsetMax;
        Vector2 offsetMin = rect.OffsetMin;
        Vector2 delta = rect.SizeDelta;
        Vector2 pivot = rect.Pivot;

        // Disturbs the rectangle before the stored values are written back. They overlap, as
        // offsets, size and position describe the same rectangle, so writing one can alter
        // another. The position is therefore written once more at the end, after size and pivot.
        rect.Stretch(1, 2, 3, 4);
        rect.AnchoredPosition = position;
        rect.AnchorMax = max;
        rect.AnchorMin = min;
        rect.OffsetMax = offsetMax;
        rect.OffsetMin = offsetMin;
        rect.SizeDelta = delta;
        rect.Pivot = pivot;
        rect.AnchoredPosition = position;
        Near(before.Position, rect.OnScreen.Position);
        Near(before.Size, rect.OnScreen.Size);
    }

    [Fact]
    public void Lifted_to_another_parent_it_stays_where_it_was_on_the_screen()
    {
        UiRect old = Root.AddChild("Old").UiRect, layer = Root.AddChild("Layer").UiRect, lifted = old.Object.AddChild("Button").UiRect;
        old.Cover(new(20, 30, 200, 100));
        layer.Stretch();
        lifted.Stretch(10, 10, 10, 10);
        Rect before = lifted.OnScreen;

        lifted.SetParent(layer);
        Near(before.Position, lifted.OnScreen.Position);
        Near(before.Size, lifted.OnScreen.Size);
        lifted.SetParent(old);
        old.Width = 300;
        // The margins of 10 have survived both moves, so the button follows its parent again:
        // 300-20 by 100-20.
        Near(new(280, 80), lifted.Size);
    }

    [Fact]
    public void Moved_like_any_object_it_keeps_the_new_place()
    {
        UiRect rect = Root.AddChild("Rect").UiRect;
        rect.Pin(new(1, 1), new(1, 1), new(-20, -10), new(50, 20));
        rect.LocalPosition += new Vector3(-5, 0, 0);
        Near(new(-25, -10), rect.AnchoredPosition);
        CanvasPictures.SetScreen(500, 300);
        Frame();
        // This is the upper right corner. It keeps its distance from the corner of the wider
        // screen: 500-25 and 300-10.
        Near(new(475, 290), rect.OnScreen.Position + rect.OnScreen.Size);
    }

    /// <summary>
    /// The screen is 0.5 of the reference width and 1 of its height. Expand takes the smaller ratio
    /// and Shrink the larger. Halfway between them lies the geometric mean, the root of 0.5, and
    /// not 0.75.
    /// </summary>
    [Theory]
    [InlineData(ScreenMatch.Expand, 0, 0.5f)]
    [InlineData(ScreenMatch.Shrink, 0, 1f)]
    [InlineData(ScreenMatch.WidthOrHeight, 0, 0.5f)]
    [InlineData(ScreenMatch.WidthOrHeight, 1, 1f)]
    [InlineData(ScreenMatch.WidthOrHeight, 0.5f, 0.70711f)]
    public void Scales_with_the_screen(ScreenMatch match, float widthOrHeight, float expected)
    {
        CanvasScaler scaler = Root.Add<CanvasScaler>(s =>
        {
            s.ReferenceResolution = new(800, 300);
            s.Match = match;
            s.MatchWidthOrHeight = widthOrHeight;
        });
        Frame();
        Assert.Equal(expected, scaler.Get<Canvas>()!.ScaleFactor, 4);
        Near(new Vector2(400, 300) / expected, Root.UiRect.Size);
        Near(new(400, 300), Root.UiRect.OnScreen.Size);
    }

    [Fact]
    public void A_point_of_a_turned_and_scaled_rectangle_goes_to_the_screen_and_back()
    {
        Root.Get<Canvas>()!.ScaleFactor = 2;
        UiRect rect = Root.AddChild("Rect").UiRect;
        rect.Cover(new(20, 20, 60, 40));
        rect.LocalRotation = Turn.Euler(0, 0, 90);
        // Local points count from the middle, here 50,110 on a canvas of 200x150 units. The
        // quarter turn makes 20,20 into -20,20, which lands on 30,130, and the scale of 2 gives
        // 60,260.
        Near(new(60, 260), rect.ToScreen(new(20, 20)));
        Near(new(20, 20), rect.FromScreen(rect.ToScreen(new(20, 20))));
    }
}
