/*
 * Attaches virtual joysticks to SDL, sets their axes, buttons and hats, and checks what the game
 * reads as pads. A set value reaches the game only through Update, which has SDL turn it into
 * events, hands these to the device list and then runs a frame. Pads count from 1 while the list
 * of names counts from 0.
 */
using Kr.Engine;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>Plugs SDL's virtual devices in and out.</summary>
public unsafe class PadDeviceTests : EngineTest
{
    /// <summary>
    /// Field initialisers run before the base constructor, so this exists before the game loop is
    /// reset.
    /// </summary>
    private readonly PadDevices devices = new();
    /// <summary>
    /// Holds only the device plugged in last; a test that plugs in a second one has to keep and
    /// close the first itself.
    /// </summary>
    private SDL_Joystick* stick;

    public override void Dispose()
    {
        if (stick != null) SDL_CloseJoystick(stick);
        devices.Dispose();
        base.Dispose();
    }

    private SDL_JoystickID PlugIn(SDL_JoystickType type, ReadOnlySpan<byte> name)
    {
        // SDL reads the name up to a zero byte. A u8 literal has one behind its end; a span from
        // elsewhere would have to bring its own.
        fixed (byte* text = name)
        {
            var description = new SDL_VirtualJoystickDesc
            {
                version = (uint)sizeof(SDL_VirtualJoystickDesc), type = (ushort)type, naxes = 6, nbuttons = 15, nhats = 1, name = text,
            };
            SDL_JoystickID id = SDL_AttachVirtualJoystick(&description);
            stick = SDL_OpenJoystick(id);
            Assert.True(stick != null, SDL_GetError());
            return id;
        }
    }

    private void Update()
    {
        // Must come before the polling, as it is what turns the values set on virtual devices into
        // events.
        SDL_UpdateJoysticks();
        SDL_Event e;
        while (SDL_PollEvent(&e)) devices.Take(e);
        Frame();
    }

    [Fact]
    public void A_known_pad_has_the_common_layout_and_can_be_pulled_out_in_use()
    {
        SDL_JoystickID id = PlugIn(SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD, "Test pad"u8);
        Update();
        // Real devices on the machine may hold the first places, so the pad is searched for. A
        // missing name gives -1 + 1 = 0, which the next line catches.
        int pad = Gamepads.Names.ToList().IndexOf("Test pad") + 1;
        Assert.True(pad > 0);

        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY, -32768);
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 32767);
        SDL_SetJoystickVirtualButton(stick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER, true);
        SDL_SetJoystickVirtualButton(stick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP, true);
        Update();
        // A stick pushed up reads -1, but the D-pad pushed up reads +1 on its own axis.
        Assert.Equal((-1, 1, 1), (Gamepads.Axis(pad, 4), Gamepads.Axis(pad, 9), Gamepads.Axis(pad, 6)));
        Assert.True(Buttons.WentDown(Gamepads.Code(pad, 5)));

        SDL_DetachVirtualJoystick(id);
        Update();
        // The place stays in the list with an empty name, so the numbers of other pads do not
        // shift.
        Assert.Equal("", Gamepads.Names[pad - 1]);
        Assert.Equal((0, false), (Gamepads.Axis(pad, 4), Buttons.IsHeld(Gamepads.Code(pad, 5))));
    }

    /// <summary>With a steering wheel plugged in, the gamepad did nothing.</summary>
    [Fact]
    public void The_device_that_is_used_is_the_first_whichever_came_first()
    {
        PlugIn(SDL_JoystickType.SDL_JOYSTICK_TYPE_WHEEL, "Wheel"u8);
        SDL_Joystick* wheel = stick;
        Update();
        PlugIn(SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD, "Pad"u8);
        Update();
        Assert.Equal("Wheel", Gamepads.Names[0]);

        SDL_SetJoystickVirtualButton(stick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        Update();
        Assert.Equal(("Pad", true), (Gamepads.Names[0], Buttons.WentDown(Gamepads.Code(1, 0))));
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 32767);
        // About 0.27 of the full way, too little to make the wheel the first device.
        SDL_SetJoystickVirtualAxis(wheel, 2, 9000); // it trembles
        Update();
        Assert.Equal(("Pad", 1), (Gamepads.Names[0], Gamepads.Axis(1, 0)));

        SDL_SetJoystickVirtualAxis(wheel, 0, -32768);
        Update();
        Assert.Equal(("Wheel", -1), (Gamepads.Names[0], Gamepads.Axis(1, 0)));

        // A stick that is pushed askew tells of its weak side first.
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 8192);
        // The weak side, 8192 / 32767 = 0.25, does not bring the pad to the front by itself, but
        // must not be lost once the strong side does.
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 32767);
        Update();
        Assert.Equal(("Pad", 1), (Gamepads.Names[0], Gamepads.Axis(1, 1)));
        Assert.Equal(0.25, Gamepads.Axis(1, 0), 3);
        // The wheel, now second, has kept its full turn to the left.
        Assert.Equal(-1, Gamepads.Axis(2, 0));
        SDL_CloseJoystick(wheel);
    }

    [Fact]
    public void An_unknown_device_keeps_its_own_numbers()
    {
        PlugIn(SDL_JoystickType.SDL_JOYSTICK_TYPE_FLIGHT_STICK, "Old stick"u8);
        Update();
        int pad = Gamepads.Names.ToList().IndexOf("Old stick") + 1;
        SDL_SetJoystickVirtualAxis(stick, 5, 16384);
        SDL_SetJoystickVirtualButton(stick, 11, true);
        SDL_SetJoystickVirtualHat(stick, 0, (byte)SDL_HAT_LEFT);
        Update();
        Assert.Equal(0.5, Gamepads.Axis(pad, 5), 3);
        Assert.True(Buttons.IsHeld(Gamepads.Code(pad, 11)));
        // The hat has no axis number on the device; it is read as an axis behind the real ones,
        // with left as -1.
        Assert.Equal(-1, Gamepads.Axis(pad, 20));
    }
}
