/*
 * Checks the debug menu and the small displays around it: its pages, sliders, focus colours,
 * colour conversion, frame rates and the label of the place. Tests of the menu get it from NewMenu
 * and drive it through the same methods that the controller's buttons reach. The focus colours are
 * static, so their test resets them before and after. Callbacks made with Tell are counted in
 * Told, which comes from the fixture.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.TrafficSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.UI.KrUIControllerFocus;

namespace Game.Tests;

public sealed class ToolsDebugMenuTests : UiFixture
{
    private static KrUIDebugMenu NewMenu()
    {
        // The menu is read after debugging is enabled, and the test relies on it being there from
        // then on.
        KrUIManager.Instance.EnableDebugSettings(debug: true, enableVersionLabel: false);
        return KrUIManager.Instance.menuDebug!;
    }

    [Fact]
    public void Every_opening_begins_with_the_first_page_and_pauses_the_game()
    {
        KrUIDebugMenu menu = NewMenu();
        menu.OpenMenu(KrUIMenu.MenuParams.Default);
        Assert.True(KrAdministration.GamePaused);
        // From the first page, left leads round to the last. Two steps right then pass the first
        // page and end at the second.
        menu.OnControllerBumperLeft();
        Assert.Equal(menu.menuItems[^1].debugScreen, menu.CurrentScreen);
        menu.OnControllerBumperRight();
        menu.OnControllerBumperRight();
        Assert.Equal(menu.menuItems[1].debugScreen, menu.CurrentScreen);

        menu.CloseMenu(enableHUD: true);
        Assert.False(KrAdministration.GamePaused);
        menu.OpenMenu(KrUIMenu.MenuParams.Default);
        Assert.Equal(menu.defaultScreen, menu.CurrentScreen);
    }

    [Fact]
    public void Without_a_default_page_nothing_opens()
    {
        KrUIDebugMenu menu = NewMenu();
        menu.defaultScreen = null;
        menu.OpenMenu(KrUIMenu.MenuParams.Default);
        // The opening has to stop before the game is paused, or the player would be left in a
        // halted game with no menu to close.
        Assert.False(menu.IsOpen);
        Assert.False(KrAdministration.GamePaused);
    }

    /// <summary>The menu is made with the program, long before a company is chosen.</summary>
    [Fact]
    public void The_options_know_a_world_that_came_later()
    {
        KrUIDebugMenu menu = NewMenu();
        // The page exists before the weather and the birds do, so it has to look for them when it
        // is opened and not when it is built.
        var options = (KrUIDebugScreenOptions)menu.menuItems.Single(static tab => tab.debugScreen is KrUIDebugScreenOptions).debugScreen;
        KrVisualFxSystem fx = new SceneObject("fx").Add<KrVisualFxSystem>(
            static made => made.atmosphereSequences = [new("fog"), new("rain")]);
        new SceneObject("birds").Add<Boids>(static made => made.flock = new SceneObject("flock"));
        Frames(20);
        // Making the options the default page brings them up directly on opening.
        menu.defaultScreen = options;
        menu.OpenMenu(KrUIMenu.MenuParams.Default);
        Assert.True(options.toggleBoids.Object.ActiveInHierarchy);

        Dropdown weather = options.Object.GetAllInChildren<Dropdown>().Single(static choice => choice.Options.Contains("rain"));
        // Entry 0 of the list stands for no weather, so an entry's sequence is its value less one:
        // 2 gives sequence 1, and 0 gives -1.
        weather.Value = 2;
        Assert.Equal(1, fx.ActiveAtmosphereSequenceId);
        weather.Value = 0;
        Assert.Equal(-1, fx.ActiveAtmosphereSequenceId);
    }

    /// <summary>
    /// The step of the cross follows the range, 1 for a range of 100 and 0.1 for a range of 1. A
    /// stick at 0.09 moves nothing, and a stick at -1 cannot push the value below its lower limit
    /// of 0.
    /// </summary>
    [Theory]
    [InlineData(100, 0.35f, 1.5f, 1)]
    [InlineData(1, 0.09f, 0, 0.1f)]
    [InlineData(1, -1, 0, 0.1f)]
    public void A_slider_runs_with_the_stick_and_steps_with_the_cross(float max, float stick, float afterStick, float step)
    {
        Kit kit = Kit.On(KrUIRootElement.NewCanvas("Slider", KrUILayer.Menu));
        KrUIDebugMenuSlider control = KrUIDebugMenuSlider.Build(kit, new(0, 0, 400, 60), 0, max, null);
        control.OnRightStick(new Vector2(stick, 0));
        Assert.Equal(afterStick, control.slider.Value, 4);
        control.OnDpadX(1);
        Assert.Equal(afterStick + step, control.slider.Value, 4);
    }

    [Fact]
    public void The_focus_colours_go_round_and_tell_only_of_changes()
    {
        FocusColorData.ResetColors();
        FocusColorData.CurrentPointer = 1;
        FocusColorData.onColorChange += Tell("changed");
        // Setting the same pointer again tells nothing. The three calls come from -1, which wraps
        // to 9, from 10, which wraps to 0, and from the new colour at 0. Changing colour 5 is
        // silent because it is not the current one.
        FocusColorData.CurrentPointer = 1;
        FocusColorData.CurrentPointer = -1;
        Assert.Equal(9, FocusColorData.CurrentPointer);
        FocusColorData.CurrentPointer = 10;
        Assert.Equal(0, FocusColorData.CurrentPointer);
        FocusColorData.ChangeColor(5, new(1, 2, 3));
        FocusColorData.ChangeColor(0, new(255, 0, 0));
        Assert.Equal("#FF0000FF", FocusColorData.CurrentColorToHex());
        Assert.Equal(3, Told.Count);
        FocusColorData.ResetColors();
        FocusColorData.CurrentPointer = 2;
    }

    /// <summary>
    /// In the third case the value is the largest part, 0.4, and the saturation is (0.4 - 0.2) /
    /// 0.4 = 0.5. Grey has no hue, so hue and saturation are 0. Alpha goes through unchanged in W.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 0, 1, 1)]
    [InlineData(0, 0.5f, 0.5f, 0.5f, 1, 0.5f)]
    [InlineData(0.4f, 0.2f, 0.4f, 0.8333f, 0.5f, 0.4f)]
    [InlineData(0.3f, 0.3f, 0.3f, 0, 0, 0.3f)]
    public void Hue_saturation_and_value_come_and_go(float red, float green, float blue, float hue, float saturation, float value)
    {
        Vector4 shade = Hsv.From(new Color(red, green, blue, 0.5f));
        Assert.Equal(hue, shade.X, 3);
        Assert.Equal(saturation, shade.Y, 3);
        Assert.Equal(value, shade.Z, 3);
        Assert.Equal(0.5f, shade.W);
        Color back = Hsv.ToColor(shade.X, shade.Y, shade.Z);
        Assert.Equal(red, back.R, 3);
        Assert.Equal(green, back.G, 3);
        Assert.Equal(blue, back.B, 3);
    }

    [Fact]
    public void The_frame_rate_has_a_level_limits_and_a_mean()
    {
        var levels = new List<KrFPSLevel>();
        var display = new KrUIPerformanceDebugger { onFPSLevelChange = levels.Add };
        // The first 60 raises no call and the second 15 repeats no level.
        foreach (int rate in (int[])[60, 15, 15, 24, 25, 0, 30]) display.UpdateFPS(rate);
        Assert.Equal([KrFPSLevel.Critical, KrFPSLevel.Warning, KrFPSLevel.Normal], levels);
        // The reading of 0 is ignored, or the minimum would be 0. The 60 does not show in the
        // maximum, although it counts in the mean.
        Assert.Equal((15, 30), (display.FpsData.min, display.FpsData.max));
        // The sum is divided by 60 and not by the six readings: 169 / 60 is rounded to 3.
        Assert.Equal((int)MathF.Round((60 + 15 + 15 + 24 + 25 + 30) / 60f), display.FpsData.averange);
    }

    /// <summary>
    /// Metres are cut towards zero, so -5.5 reads -5, but tiles are rounded down, so the same place
    /// lies in tile -1. The values fit tiles of 150 metres: 149.9 is in tile 0 and 300 in tile 2.
    /// </summary>
    [Theory]
    [InlineData(-5.5f, 149.9f, "X: -5 Z: 149 (-1/0)")]
    [InlineData(300, 0, "X: 300 Z: 0 (2/0)")]
    public void The_place_is_told_in_metres_and_tiles(float x, float z, string told) =>
        Assert.Equal(told, KrUIManager.WritePosition(new Vector3(x, 3, z)));
}
