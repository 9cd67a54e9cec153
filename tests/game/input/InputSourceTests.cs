/*
 * Checks how keys, on-screen controls and gamepads feed the named axes and buttons that the game
 * reads through VirtualInput. Sources push the same name together, and the sum is limited to the
 * range from -1 to 1. Most tests set a device, let frames pass and read the name; pausing, typing,
 * blocking and switching a pad on or off change what gets through.
 */
using Kr;
using Kr.Engine;
using static Kr.KrInputManager;

namespace Game.Tests;

public sealed class InputSourceTests : InputFixture
{
    /// <summary>
    /// A key moves its axis gradually: after 8 frames it is about halfway, and after 0.36 s it
    /// rests exactly at the goal. Dividing by the goal lets one range serve both directions.
    /// Letting go takes the same time back to zero.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.W, InputData.AXIS_THROTTLE, 1)]
    [InlineData(KeyCode.W, InputData.AXIS_THUMBSTICKLEFT_VERTICAL, 1)]
    [InlineData(KeyCode.S, InputData.AXIS_THROTTLE, -1)]
    [InlineData(KeyCode.A, InputData.AXIS_STEER, -1)]
    [InlineData(KeyCode.D, InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, 1)]
    [InlineData(KeyCode.UpArrow, InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, 1)]
    [InlineData(KeyCode.LeftArrow, InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, -1)]
    [InlineData(KeyCode.F, InputData.AXIS_DPAD_VERTICAL, -1)]
    [InlineData(KeyCode.Keypad5, InputData.AXIS_DPAD_VERTICAL_ADDITIONAL, -1)]
    [InlineData(KeyCode.Keypad6, InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL, 1)]
    [InlineData(KeyCode.Q, InputData.AXIS_TRIGGER_LEFT, 1)]
    [InlineData(KeyCode.Z, InputData.BUTTON_BUMPER_LEFT, 1)]
    [InlineData(KeyCode.Y, InputData.BUTTON_BUMPER_LEFT, 1)]
    public void A_key_pushes_its_axis_in_a_third_of_a_second(KeyCode key, string axis, float goal)
    {
        Buttons.Press(key);
        Pass(0.16f);
        Assert.InRange(Axis(axis) / goal, 0.4f, 0.6f);
        Pass(0.2f);
        Assert.Equal(goal, Axis(axis));
        Assert.True(VirtualInput.GetButton(axis));
        Buttons.Release(key);
        Pass(0.36f);
        Assert.Equal(0, Axis(axis));
    }

    /// <summary>
    /// The results fit throttle plus steering for the left track and throttle minus steering for
    /// the right, each limited to 1. W with A gives 1 - 1 = 0 on the left and 1 + 1, cut to 1, on
    /// the right. D alone turns on the spot.
    /// </summary>
    [Theory]
    [InlineData(1, 1, KeyCode.W)]
    [InlineData(1, -1, KeyCode.D)]
    [InlineData(0, 1, KeyCode.W, KeyCode.A)]
    [InlineData(-1, -1, KeyCode.S)]
    public void The_keys_of_a_car_drive_tracks(float left, float right, params KeyCode[] keys)
    {
        foreach (KeyCode key in keys) Buttons.Press(key);
        Pass(0.4f);
        Assert.Equal((left, right), (Axis(InputData.AXIS_TRACK_LEFT), Axis(InputData.AXIS_TRACK_RIGHT)));
    }

    [Fact]
    public void A_key_tapped_between_two_slow_frames_is_seen()
    {
        Buttons.Press(KeyCode.Space);
        // Both changes happen before a frame has run. Press and release must then be spread over
        // two frames, or the tap would be lost.
        Buttons.Release(KeyCode.Space);
        Frames(1, 0.04f);
        Assert.True(VirtualInput.GetButtonDown(InputData.BUTTON_A));
        Frames(1, 0.04f);
        Assert.True(VirtualInput.GetButtonUp(InputData.BUTTON_A));
    }

    [Fact]
    public void A_press_that_was_for_a_menu_does_nothing_to_the_machine()
    {
        KrAdministration.SetGamePaused(true);
        Buttons.Press(KeyCode.Space);
        Frames(1);
        KrAdministration.SetGamePaused(false); // the menu has closed with it
        Frames(1);
        Buttons.Release(KeyCode.Space);
        Frames(1);
        // The plain button does report the release, but the action does not, because its press
        // began while the game was paused. Otherwise the key that closed the menu would also work
        // the machine.
        Assert.True(VirtualInput.GetButtonUp(InputData.BUTTON_A));
        Assert.False(ActionWentUp);
        // Lets the release pass, so the next press is a fresh one that counts in full.
        Frames(1);
        Buttons.Press(KeyCode.Space);
        Frames(1);
        Assert.True(ActionWentDown);
        Buttons.Release(KeyCode.Space);
        Frames(1);
        Assert.True(ActionWentUp);
    }

    [Fact]
    public void Letters_typed_into_a_text_do_not_drive()
    {
        Keyboard.IsTyping = true;
        Buttons.Press(KeyCode.W);
        Pass(0.4f);
        Assert.Equal(0, Axis(InputData.AXIS_THROTTLE));
    }

    [Fact]
    public void The_game_paused_keys_still_answer()
    {
        // With game time standing still the axis still climbs to 1, so keys must be timed by real
        // time.
        Clock.Scale = 0;
        Buttons.Press(KeyCode.W);
        Pass(0.4f);
        Assert.Equal(1, Axis(InputData.AXIS_THROTTLE));
    }

    [Fact]
    public void All_devices_push_the_same_axis_together()
    {
        int pad = PlugIn();
        Input.SetActiveControllerSupport(true);
        // Screen control and stick add up to 0.5 + 0.3 = 0.8. The key then adds another 1, and the
        // sum is cut to 1.
        VirtualInput.SetAxis(InputData.AXIS_STEER, 0.5f);
        Gamepads.MoveAxis(pad, 0, 0.3f);
        Frames(1);
        Assert.Equal(0.8f, Axis(InputData.AXIS_STEER), 0.001f);
        Assert.Equal(-0.8f, VirtualInput.GetAxis(InputData.AXIS_STEER, swapDirection: true), 0.001f);
        Buttons.Press(KeyCode.D);
        Pass(0.4f);
        Assert.Equal(1, Axis(InputData.AXIS_STEER));

        // Blocking hides this one axis but leaves the devices alone, so AnyButtonDown still sees
        // the key. Lifting the block brings the full value back without a frame.
        VirtualInput.BlockInput(InputData.AXIS_STEER);
        Assert.Equal(0, Axis(InputData.AXIS_STEER));
        Assert.True(VirtualInput.AnyButtonDown());
        Assert.True(VirtualInput.RemoveInput(InputData.AXIS_STEER));
        Assert.Equal(1, Axis(InputData.AXIS_STEER));
    }

    [Fact]
    public void A_button_on_the_screen_tells_press_and_release_one_frame_later()
    {
        VirtualInput.PressButton("Horn");
        // The second press of a button already held must not produce another press event.
        VirtualInput.PressButton("Horn");
        // Held is true at once, while the down signal waits for the next frame and lasts only that
        // one. Release is told a frame later in the same way.
        Assert.Equal((true, false, false), State());
        Frames(1);
        Assert.Equal((true, true, false), State());
        Frames(1);
        Assert.Equal((true, false, false), State());
        VirtualInput.ReleaseButton("Horn");
        Frames(1);
        Assert.Equal((false, false, true), State());

        static (bool, bool, bool) State() =>
            (VirtualInput.GetButton("Horn"), VirtualInput.GetButtonDown("Horn"), VirtualInput.GetButtonUp("Horn"));
    }

    [Fact]
    public void Controls_on_the_screen_can_be_made_deaf_and_keep_their_values()
    {
        VirtualInput.SetAxis("Boom", 1.7f);
        // Only the reading is silenced. The stored value, limited from 1.7 to 1, is there again as
        // soon as the switch is turned back.
        Input.deactiveInputs = true;
        Assert.Equal(0, Axis("Boom"));
        Input.deactiveInputs = false;
        Assert.Equal(1, Axis("Boom"));
        VirtualInput.UnregisterAxis("Boom");
        Assert.False(VirtualInput.AxisExists("Boom"));
    }

    [Fact]
    public void A_button_named_like_a_key_answers_to_the_key()
    {
        Buttons.Press(KeyCode.Space);
        Frames(1);
        // Nothing registers "Space" here; the name matches a key and is answered by that key,
        // while "Button B" matches none and stays false.
        Assert.True(VirtualInput.GetButton("Space"));
        Assert.False(VirtualInput.GetButton("Button B"));
    }

    [Fact]
    public void Plugging_a_gamepad_in_changes_nothing_until_it_is_used()
    {
        int pad = PlugIn();
        // Six seconds give the manager time to notice the pad. It may then count as available, but
        // only use makes it active.
        Pass(6);
        Assert.True(Input.ControllerIsAvailable);
        Assert.False(IsControllerActive);
        Buttons.Press(Gamepads.Code(pad, 0));
        Frames(1);
        Assert.True(IsControllerActive);
        // The press that wakes the pad is not swallowed: the button reads as held in the same
        // frame.
        Assert.True(VirtualInput.GetButton(InputData.BUTTON_A));

        Gamepads.MoveAxis(pad, 9, 1);
        Frames(1);
        Assert.Equal(1, Axis(InputData.AXIS_THROTTLE));
        Gamepads.Disconnect(pad);
        Frames(1);
        // The axis must drop in the next frame, or the machine would drive on with nobody at the
        // stick. The pad may stay active a while longer, hence the wait before the next check.
        Assert.Equal(0, Axis(InputData.AXIS_THROTTLE));
        Pass(6);
        Assert.False(IsControllerActive);

        Buttons.Press(KeyCode.W);
        Pass(0.4f);
        Assert.Equal(1, Axis(InputData.AXIS_THROTTLE));
    }

    [Fact]
    public void A_pushed_stick_brings_a_gamepad_into_play_but_not_one_that_always_stands_at_its_end()
    {
        int pad = PlugIn();
        // An axis that stands at its end from the start and does not move says nothing about the
        // player, so it must not wake the pad.
        Gamepads.MoveAxis(pad, 8, -1);
        Pass(2);
        Assert.False(IsControllerActive);
        Gamepads.MoveAxis(pad, 8, 0);
        Pass(1);
        for (int i = 1; i <= 10; i++)
        {
            // The value climbs by a tenth per frame, as a real push does, and this movement brings
            // the pad into play.
            Gamepads.MoveAxis(pad, 9, i / 10f);
            Frames(1);
        }
        Assert.True(IsControllerActive);
        Assert.Equal(1, Axis(InputData.AXIS_THROTTLE));
    }

    [Fact]
    public void A_gamepad_that_the_player_has_switched_off_stays_off()
    {
        int pad = PlugIn();
        // The player's choice outranks use: even a button press, which would wake the pad
        // otherwise, is ignored.
        Input.SetActiveControllerSupport(false);
        Buttons.Press(Gamepads.Code(pad, 0));
        Frames(2);
        Assert.False(IsControllerActive);
    }
}
