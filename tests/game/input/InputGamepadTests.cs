/*
 * Checks how a gamepad's raw axes and buttons become named game input, how a mapping is stored and
 * read back, and which events the input manager raises. The constructor plugs in one pad and turns
 * its support on, so the tests start with a usable pad. Some tests go through the manager and let
 * frames drive it; others build a mapping or a single item and must update it themselves after the
 * frame that brings in the new device values.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Persistence;
using static Kr.KrControllerInputBehaviour;
using static Kr.KrInputManager;

namespace Game.Tests;

public sealed class InputGamepadTests : InputFixture
{
    private static string MappingFile => KrProfileManager.GetControllerMappingPath() + "ControllerMapping.json";

    private readonly int pad;

    public InputGamepadTests()
    {
        // The blanks around the name are deliberate: the saved mapping is expected to carry the
        // trimmed ID "Pad 7".
        pad = PlugIn("  Pad 7 ");
        Input.SetActiveControllerSupport(true);
    }

    /// <summary>
    /// Vertical stick axes come out with their sign turned, so 1 on axis 1 reads as -1, while axis
    /// 0 keeps its sign. Two physical axes share the throttle, 8 pulling it down and 9 pushing it
    /// up. A value of 0.19 falls in the dead zone and reads 0, but 0.6 stays 0.6: what lies outside
    /// the zone is not rescaled.
    /// </summary>
    [Theory]
    [InlineData(0, 1, InputData.AXIS_STEER, 1)]
    [InlineData(1, 1, InputData.AXIS_THUMBSTICKLEFT_VERTICAL, -1)]
    [InlineData(4, -0.5f, InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, 0.5f)]
    [InlineData(6, 1, InputData.AXIS_DPAD_VERTICAL, 1)]
    [InlineData(8, 1, InputData.AXIS_THROTTLE, -1)]
    [InlineData(9, 0.6f, InputData.AXIS_THROTTLE, 0.6f)]
    [InlineData(0, 0.19f, InputData.AXIS_STEER, 0)]
    public void Sticks_and_triggers_push_their_axes(int stick, float value, string axis, float expected)
    {
        Gamepads.MoveAxis(pad, stick, value);
        Frames(1);
        Assert.Equal(expected, Axis(axis), 0.001f);
    }

    [Fact]
    public void An_axis_read_as_a_button_is_down_before_it_is_held()
    {
        var item = new ItemConfiguration { type = ItemConfiguration.InputType.AxisAsButton, joystickNum = pad, joystickAxis = 9 };
        item.Init();
        // Select is lazy, so each value gets its own frame and update in the order listed. The
        // press begins between 0.65 and 0.66, and each Just state lasts a single update: 0.66
        // gives JustPressed, 1 gives Pressed, 0.5 gives JustReleased and 0 gives Released.
        Assert.Equal(["Released", "JustPressed", "Pressed", "JustReleased", "Released"], new[] { 0.65f, 0.66f, 1, 0.5f, 0 }.Select(Read));

        string Read(float value)
        {
            Gamepads.MoveAxis(pad, 9, value);
            Frames(1);
            item.UpdateInput(0.02f);
            return item.DebugButtonState;
        }
    }

    [Fact]
    public void Two_keys_read_as_an_axis_glide_and_may_snap()
    {
        var item = new ItemConfiguration
        {
            type = ItemConfiguration.InputType.ButtonAsAxis, positive = KeyCode.P, negative = KeyCode.O,
            config = new(4, 1, 0.2f, snap: true, false),
        };
        item.Init();
        Buttons.Press(KeyCode.P);
        Frames(1);
        item.UpdateInput(0.5f);
        Buttons.Release(KeyCode.P);
        Buttons.Press(KeyCode.O);
        Frames(1);
        // Half a second on P has brought the value to 0.5. Snap drops that to zero when the
        // opposite key takes over, so 0.1 s on O gives -0.1; without it the value would still be
        // positive.
        item.UpdateInput(0.1f);
        Assert.Equal(-0.1f, item.GetAxis(), 0.001f);
        Buttons.Release(KeyCode.O);
        Frames(1);
        // Gravity could cover 4 x 0.05 = 0.2 here, more than the 0.1 that is left, so the value
        // must stop at zero and not swing past it.
        item.UpdateInput(0.05f);
        Assert.Equal(0, item.GetAxis());
    }

    [Fact]
    public void The_players_mapping_outlives_the_program()
    {
        var mapping = new KrControllerInputBehaviour(defaultMapping: true);
        mapping.GenerateMFIMapping();
        // Handing the mapping to the manager also writes it to disk, which is why the file can be
        // read on the next line without a frame in between.
        Input.UpdateControllerBehaviour(mapping);
        Assert.Contains("\"ID\": \"Pad 7\"", File.ReadAllText(MappingFile));

        // The constructor without arguments loads the stored file, so each field compared below
        // has been through JSON and back.
        var read = new KrControllerInputBehaviour();
        Assert.Equal(mapping.InputConfigurations.Keys, read.InputConfigurations.Keys);
        foreach (var (name, item) in mapping.InputConfigurations)
        {
            ItemConfiguration other = read.InputConfigurations[name];
            Assert.Equal((item.type, item.config, item.positive, item.negative),
                (other.type, other.config, other.positive, other.negative));
            Assert.Equal((item.joystickNum, item.joystickAxis, item.joystickAxisSecond),
                (other.joystickNum, other.joystickAxis, other.joystickAxisSecond));
        }
    }

    /// <summary>
    /// The cases are a text cut off in the middle, a key number of 350, an entry that is no object,
    /// a missing Configs list, a number too large for a float and a file of blanks. Each must lead
    /// to the same fallback, without an exception reaching the caller.
    /// </summary>
    [Theory]
    [InlineData("""{ "Configs": [ { "name": "Button A", "type": 0, "positive": 35""")]
    [InlineData("""{ "Configs": [ { "name": "Button A", "type": 0, "positive": 350 } ] }""")]
    [InlineData("""{ "Configs": [ 7 ] }""")]
    [InlineData("""{ "Mapping": { } }""")]
    [InlineData("""
        { "Configs": [ { "name": "SteerAxis", "type": 1, "positive": 0, "negative": 0, "joystickNum": 1, "joystickAxis": 0,
          "config": { "gravity": 4, "sensivity": 1e999, "deadZone": 0, "snap": false, "invert": false } } ] }
        """)]
    [InlineData("   ")]
    public void A_damaged_mapping_is_set_aside_and_the_built_in_one_used(string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(MappingFile)!);
        File.WriteAllText(MappingFile, text);
        // Loading happens in the constructor, and 22 is the size of the built-in mapping. The
        // damaged text is moved under a new name and not deleted, so it can still be read
        // unchanged.
        Assert.Equal(22, new KrControllerInputBehaviour().InputConfigurations.Count);
        Assert.False(File.Exists(MappingFile));
        Assert.Equal(text, File.ReadAllText(MappingFile + ".damaged"));
    }

    [Fact]
    public void A_mapping_with_strange_numbers_reads_as_nothing()
    {
        var source = new KrControllerInputBehaviour(defaultMapping: true);
        // ReadJSON is called directly here, without the file handling around it. Negative or huge
        // key numbers, joystick 99, axis -7 and type 17 must neither throw nor count as input once
        // the module is updated.
        source.ReadJSON("""
            { "Configs": [
                { "name": "Button A", "type": 0, "positive": -5, "negative": 99999 },
                { "name": "SteerAxis", "type": 1, "positive": 0, "negative": 0, "joystickNum": 99, "joystickAxis": -7,
                  "config": { "gravity": 1, "sensivity": 1, "deadZone": 0, "snap": false, "invert": false } },
                { "name": "Horn", "type": 17, "positive": 350, "negative": 0 } ] }
            """);
        source.UpdateModule();
        Assert.False(source.AnyButtonDown());
        Assert.Equal((0, 0), (source.GetAxis("SteerAxis"), source.GetAxis("Horn")));
    }

    [Fact]
    public void Buttons_are_told_with_press_hold_release_and_one_long_press()
    {
        List<string> told = [];
        // Pressed is left out because it is told again while the button is held, and would flood
        // the list.
        Input.OnButtonA += state => { if (state != ButtonState.Pressed) told.Add($"A {state}"); };
        Input.OnButtonALongpress += () => told.Add("A long");
        Input.OnButtonBLongpress += () => told.Add("B long");

        Buttons.Press(Gamepads.Code(pad, 0));
        Pass(0.9f);
        // After 0.9 s the long press is half complete. The button is then held for 2.9 s in all,
        // well past the end, and still gives a single "A long".
        Assert.Equal(0.5f, Input.LongPressStateButtonA(), 0.02f);
        Pass(2);
        Buttons.Release(Gamepads.Code(pad, 0));
        Frames(1);
        Assert.Equal(["A Down", "A long", "A Up"], told);

        told.Clear();
        Buttons.Press(Gamepads.Code(pad, 1));
        // Held for 1.7 s, B is let go just too early. The half second after it shows that the
        // count does not run on once the button is up.
        Pass(1.7f);
        Buttons.Release(Gamepads.Code(pad, 1));
        Pass(0.5f);
        Assert.Empty(told);
    }

    [Fact]
    public void Nobody_hears_of_buttons_while_the_game_loads()
    {
        int told = 0;
        Input.OnButtonX += _ => told++;
        // Loading is added to the Game state and does not replace it, so the silence comes from
        // Loading alone.
        KrAdministration.CurrentState |= KrAdministration.State.Loading;
        Buttons.Press(Gamepads.Code(pad, 2));
        Frames(3);
        Assert.Equal(0, told);
    }

    [Fact]
    public void A_pushed_stick_takes_one_step_until_it_comes_back()
    {
        List<int> steps = [];
        Input.OnLeftStickXTrigger += steps.Add;
        // 0.8 gives the first step, and 0.9 and 1 are the same push. Falling back to 0.5 arms the
        // stick again, so the next 0.9 steps once more. After 0 the push to -0.9 steps back, but
        // the jump from there straight to 1 gives nothing, as the stick was never seen near the
        // centre.
        foreach (float value in new[] { 0.4f, 0.8f, 0.9f, 1, 0.5f, 0.9f, 0, -0.9f, 1 })
        {
            Gamepads.MoveAxis(pad, 0, value);
            Frames(1);
        }
        Assert.Equal([1, 1, -1], steps);
    }

    [Fact]
    public void A_stick_speaks_as_soon_as_one_of_its_axes_is_out_of_the_dead_zone()
    {
        List<Vector2> told = [];
        Input.OnLeftStick += told.Add;
        Gamepads.MoveAxis(pad, 0, 0.15f);
        Frames(2);
        Assert.Empty(told);
        // The first axis stays inside the dead zone at 0.15, so only this one can set the event
        // off. Y arrives as 0.21 because the vertical axis is inverted.
        Gamepads.MoveAxis(pad, 1, -0.21f);
        Frames(1);
        Assert.Equal(0.21f, Assert.Single(told).Y, 0.001f);
    }

    [Fact]
    public void The_set_up_makes_a_mapping_of_what_the_player_shows()
    {
        // Each pass answers one step, using the step's own index as button or axis number, which
        // is what the inputs further down rely on. The wizard may report itself finished only
        // after the last answer, and the last Next wraps round to the first item, A.
        var wizard = new KrControllerSetupWizard();
        for (int i = 0; i < wizard.ItemCount(); i++, wizard.Next())
        {
            Assert.False(wizard.AllStepsFinished());
            // Switches this step from its own scan type to buttons, so that the mapping has to
            // build an axis from a button.
            if (i == (int)KrControllerSetupWizard.PossibleInputs.DPadVertical)
                wizard.UpdateCurrentScanFlag(KrControllerSetupWizard.ScanType.Button);
            if (wizard.CurrentScanType == KrControllerSetupWizard.ScanType.Button) wizard.UpdateCurrentItem(Gamepads.Code(1, i));
            else wizard.UpdateCurrentItem(i, add: true);
        }
        Assert.True(wizard.AllStepsFinished());
        Assert.Equal(KrControllerSetupWizard.PossibleInputs.A, wizard.CurrentItemID);

        var made = new KrControllerInputBehaviour(wizard);
        Assert.Equal(19, made.InputConfigurations.Count);
        Gamepads.MoveAxis(pad, 7, 1);   // the right trigger
        Gamepads.MoveAxis(pad, 11, -1); // the left stick, to the left
        Gamepads.MoveAxis(pad, 12, 1);  // and down
        // Button 10 was recorded for the vertical D-pad, and the one press must show both as an
        // axis value and as the additional button.
        Buttons.Press(Gamepads.Code(pad, 10));
        Frames(1);
        made.UpdateModule();
        Assert.Equal((1, -1, -1),
            (made.GetAxis(InputData.AXIS_THROTTLE), made.GetAxis(InputData.AXIS_STEER),
                made.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL)));
        Assert.True(made.GetAxis(InputData.AXIS_DPAD_VERTICAL) > 0);
        Assert.True(made.GetButton(InputData.AXIS_DPAD_VERTICAL_ADDITIONAL));
    }
}
