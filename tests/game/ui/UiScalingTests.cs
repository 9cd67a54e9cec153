/*
 * Checks how large a canvas and its contents become on the test screen. NewScaler makes a canvas,
 * applies the settings of a test and runs frames, after which ScaleOf reads the factor that has
 * reached the Canvas. The player's scale and margin are static settings, so the tests that change
 * them put them back to 0 in a finally block.
 */
using System.Numerics;
using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

public sealed class UiScalingTests : UiFixture
{
    private static KrUICanvasScaler NewScaler(Action<KrUICanvasScaler> set)
    {
        SceneObject canvas = KrUIRootElement.NewCanvas("Scaled", KrUILayer.Hud, followsPlayersScale: true);
        KrUICanvasScaler scaler = canvas.Get<KrUICanvasScaler>()!;
        set(scaler);
        Frames();
        return scaler;
    }

    private static float ScaleOf(KrUICanvasScaler scaler) => scaler.Get<Canvas>()!.ScaleFactor;

    [Fact]
    public void The_player_s_size_reaches_the_canvases_that_follow_it()
    {
        KrUICanvasScaler follows = NewScaler(static _ => { });
        KrUICanvasScaler plain = KrUIRootElement.NewCanvas("Plain", KrUILayer.Menu).Get<KrUICanvasScaler>()!;
        try
        {
            // At step 4 the canvas that follows has 1.3 * 1280 / 1920, about 0.867, and at step 10
            // it has 1.75 times the plain factor. The plain one stays at about 0.667.
            for (int step = 0; step <= 10; step++)
            {
                KrUICanvasScaler.UIScaleFactor = step;
                Frames();
                Assert.Equal(step, KrUICanvasScaler.UIScaleFactor);
                Assert.Equal((1 + 0.075f * step) * 1280 / 1920, ScaleOf(follows), 1e-4f);
                Assert.Equal(1280f / 1920, ScaleOf(plain), 1e-4f);
            }
        }
        finally { KrUICanvasScaler.UIScaleFactor = 0; }
    }

    /// <summary>
    /// The numbers fit a 1280 by 720 screen. A reference of 640 by 720 gives the ratios 2 and 1, of
    /// which Shrink takes the larger and Expand the smaller. At a match of 0.5 the ratios 2 and 8
    /// give 4, their geometric mean; a plain average would give 5.
    /// </summary>
    [Theory]
    [InlineData(KrUICanvasScaler.ScreenMatchMode.Shrink, 0, 640, 720, 2)]
    [InlineData(KrUICanvasScaler.ScreenMatchMode.Expand, 0, 640, 720, 1)]
    [InlineData(KrUICanvasScaler.ScreenMatchMode.MatchWidthOrHeight, 0, 640, 180, 2)]
    [InlineData(KrUICanvasScaler.ScreenMatchMode.MatchWidthOrHeight, 1, 640, 180, 4)]
    [InlineData(KrUICanvasScaler.ScreenMatchMode.MatchWidthOrHeight, 0.5f, 640, 90, 4)]
    public void A_canvas_matches_the_screen(KrUICanvasScaler.ScreenMatchMode mode, float match, float width, float height,
        float expected) =>
        Assert.Equal(expected, NewScaler(s =>
        {
            s.screenMatchMode = mode;
            s.matchWidthOrHeight = match;
            s.referenceResolution = new(width, height);
        }).GetScaleFactor(), 1e-4f);

    [Fact]
    public void A_canvas_can_be_measured_in_inches()
    {
        KrUICanvasScaler scaler = NewScaler(s =>
        {
            s.uiScaleMode = KrUICanvasScaler.ScaleMode.ConstantPhysicalSize;
            s.physicalUnit = KrUICanvasScaler.Unit.Inches;
        });
        // One unit is one inch here, so the factor equals the dots per inch.
        Assert.Equal(Display.Dpi, ScaleOf(scaler));
    }

    [Fact]
    public void The_player_s_margin_keeps_things_away_from_the_edges()
    {
        SceneObject canvas = KrUIRootElement.NewCanvas("Framed", KrUILayer.Hud);
        SceneObject hud = KrUIRootElement.NewCanvas("HUD", KrUILayer.Hud, followsPlayersScale: true);
        UiRect area = canvas.AddChild("Safe").UiRect.Stretch(), across = canvas.AddChild("Across").UiRect.Stretch();
        area.Object.Add<KrUISafeFrameArea>();
        across.Object.Add<KrUISafeFrameArea>(a => a.verticalSafeFrame = false);
        Assert.Equal(new Vector2(1920, 1080), area.Size);
        try
        {
            // The setting is a percentage of the whole size: 10 leaves 1728 by 972, centred, so 96
            // units go on either side. The areas exist already and no frame is run, so the change
            // must be readable at once.
            KrUISafeFrameArea.UISafeFrameSize = 10;
            Assert.Equal(1920 * 0.9f, area.Size.X, 0.1f);
            Assert.Equal(1080 * 0.9f, area.Size.Y, 0.1f);
            Assert.Equal(new Vector2(0.5f), area.OnScreen.Center / Display.Size);
            Assert.Equal(1080, across.Size.Y, 0.1f);
            Assert.Equal((area.OnScreen.Center, area.Size), (hud.UiRect.OnScreen.Center, hud.UiRect.Size));
        }
        finally { KrUISafeFrameArea.UISafeFrameSize = 0; }
    }
}
