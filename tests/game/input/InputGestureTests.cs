/*
 * Checks what mouse, wheel, fingers and tilt turn into: pans, pinches, taps, long presses and
 * steering. The constructor subscribes to the gesture events and collects them in one list in the
 * order they arrive, with the pan and pinch amounts summed beside it. Tests act on the devices,
 * run frames and then read these records. List checks compare whole entries, so "double pan" does
 * not count as "pan".
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using static Kr.KrInputManager;

namespace Game.Tests;

public sealed class InputGestureTests : InputFixture
{
    private static readonly Vector2 middle = new(640, 360);

    private readonly List<string> told = [];
    private Vector2 panned;
    private float pinched;

    public InputGestureTests()
    {
        // The pointer is placed before anything is subscribed, so this first jump leaves no trace
        // in the records.
        Move(middle);
        Input.OnSinglePan += (_, e) =>
        {
            panned += e.Delta;
            told.Add("pan");
        };
        Input.OnDoublePan += (_, _) => told.Add("double pan");
        Input.OnPinch += (_, e) => pinched += e.Delta.X;
        Input.OnSingleTap += (_, _) => told.Add("tap");
        Input.OnSingleTapNoDelay += (_, e) => told.Add($"tap at {e.Value.X}");
        Input.OnPress += (_, _) => told.Add("press");
        Input.OnRelease += (_, _) => told.Add("release");
        KrEvents.LongPressChanged += Note;
    }

    public override void Dispose()
    {
        // The event is static and would keep this instance alive and listening during later tests.
        KrEvents.LongPressChanged -= Note;
        base.Dispose();
    }

    private void Note(KrLongPressArgs args) => told.Add(args.state.ToString());

    /// <summary>
    /// Lays an image over the whole screen on the given layer, so the pointer is over it wherever
    /// it goes.
    /// </summary>
    private static void Cover(int layer)
    {
        SceneObject screen = UiRect.Create("screen");
        screen.Add<Canvas>();
        SceneObject panel = UiRect.Create("panel", screen);
        panel.Layer = layer;
        panel.Add<Image>();
        ((UiRect)panel.Transform).Stretch();
        Frames(2);
    }

    [Theory]
    [InlineData(KeyCode.MouseLeft)]
    [InlineData(KeyCode.MouseRight)]
    [InlineData(KeyCode.MouseMiddle)]
    public void Each_mouse_button_drags_the_world(KeyCode button)
    {
        Buttons.Press(button);
        Frames(1);
        // Ten steps of 12.8 pixels make 128, a tenth of a screen 1280 wide, so a pan is measured
        // as a share of the screen. Moving this far must also rule out both a tap and the start of
        // a long press.
        for (int i = 1; i <= 10; i++) Move(middle + new Vector2(i * 12.8f, 0));
        Assert.True(SinglePanActive);
        Assert.Equal(0.1f, panned.X, 0.02f);
        Buttons.Release(button);
        Frames(2);
        Assert.False(SinglePanActive);
        Assert.DoesNotContain("tap", told);
        Assert.DoesNotContain("Began", told);
    }

    [Fact]
    public void The_wheel_pinches()
    {
        // One notch adds between 0.05 and 0.12, and the notch back must cancel it to within 0.02.
        Mouse.Scroll(new(0, 1));
        Frames(2);
        Assert.InRange(pinched, 0.05f, 0.12f);
        Mouse.Scroll(new(0, -1));
        Frames(2);
        Assert.InRange(pinched, -0.02f, 0.02f);
    }

    [Theory]
    [InlineData((int)KrLayer.UI, false)]
    [InlineData((int)KrLayer.Default, true)]
    public void The_interface_keeps_hands_from_the_world_but_other_layers_do_not(int layer, bool reachesWorld)
    {
        Cover(layer);
        Buttons.Press(KeyCode.MouseLeft);
        Frames(1);
        Move(middle + new Vector2(50, 0));
        Mouse.Scroll(new(0, 1));
        Frames(1);
        Assert.Equal(reachesWorld, panned.X > 0);
        Assert.Equal(reachesWorld, pinched > 0);
    }

    [Fact]
    public void Two_fingers_drag_and_spread()
    {
        Touches.Press(1, new(500, 300));
        Touches.Press(2, new(600, 300));
        Frames(1);
        // The fingers go from 100 to 120 pixels apart, which gives the pinch, while the point
        // between them drops by 50, which gives the double pan.
        Touches.Move(1, new(490, 350));
        Touches.Move(2, new(610, 350));
        Frames(1);
        Assert.Contains("double pan", told);
        Assert.DoesNotContain("pan", told);
        Assert.Equal(0.1f, pinched, 0.001f);
        Touches.Lift(1, default);
        Touches.Lift(2, default);
        Frames(2);
        Assert.False(DoublePanActive);
    }

    [Fact]
    public void One_tap_waits_for_a_second_and_two_are_no_single_one()
    {
        Tap();
        // Sorted, because the order of these three is not what is tested. The tap without delay is
        // told at once, while the plain one has to wait until no second tap can follow.
        Assert.Equal(["press", "release", "tap at 640"], told.Order());
        Pass(0.4f);
        Assert.Contains("tap", told);

        told.Clear();
        Tap();
        Tap();
        Pass(0.5f);
        Assert.DoesNotContain("tap", told);

        void Tap()
        {
            Buttons.Press(KeyCode.MouseLeft);
            Frames(3);
            Buttons.Release(KeyCode.MouseLeft);
            Frames(1);
        }
    }

    [Fact]
    public void A_long_press_begins_and_is_recognized_or_fails()
    {
        Buttons.Press(KeyCode.MouseLeft);
        // After 0.3 s the press has only begun; at 1.1 s in all it has been recognized.
        Pass(0.3f);
        Assert.Equal(["press", "Began"], told);
        Pass(0.8f);
        Assert.Equal("Recognized", told[^1]);
        Buttons.Release(KeyCode.MouseLeft);
        Frames(2);

        told.Clear();
        Buttons.Press(KeyCode.MouseLeft);
        Pass(0.5f);
        // Moving 60 pixels away breaks off the press that has begun, and holding on for another
        // second must not revive it.
        Move(middle + new Vector2(60, 0));
        Assert.Contains("Failed", told);
        Pass(1);
        Assert.DoesNotContain("Recognized", told);
    }

    [Fact]
    public void The_right_button_let_go_is_a_long_press_however_long_it_was_held()
    {
        Buttons.Press(KeyCode.MouseRight);
        Pass(0.6f);
        // At 0.6 s the press is not yet recognized by time; letting go completes it in the same
        // frame. The "release" entry is filtered out, since its place in the order does not matter
        // here.
        Buttons.Release(KeyCode.MouseRight);
        Frames(1);
        Assert.Equal(["press", "Began", "Recognized"], told.Where(t => t != "release"));
    }

    [Fact]
    public void Gestures_rest_while_a_menu_is_open()
    {
        KrAdministration.CurrentState |= KrAdministration.State.Menu;
        Buttons.Press(KeyCode.MouseLeft);
        Frames(1);
        Move(middle + new Vector2(50, 0));
        Assert.Empty(told);
    }

    /// <summary>
    /// A higher sensitivity needs less tilt: half steering takes 21 degrees at 0 but 16 at 5.
    /// Beyond full lock the axis stays at 1, as with 40 degrees.
    /// </summary>
    [Theory]
    [InlineData(5, 16, 0.5f)]
    [InlineData(5, 40, 1)]
    [InlineData(10, -22, -1)]
    [InlineData(0, 21, 0.5f)]
    public void Tilting_steers_by_the_players_sensitivity(int sensitivity, float degrees, float expected)
    {
        KrGameSettings.DataInstance.steeringSensitivity = sensitivity;
        // Dividing by 57.29578 turns degrees into radians.
        Accelerometer.Set(new(degrees / 57.29578f, 0, 0));
        Input.tiltInput!.SetActive(true, routeEnabled: true);
        Pass(2);
        Assert.Equal(expected, Axis(InputData.AXIS_STEER), 0.01f);
        Input.tiltInput.SetActive(false, routeEnabled: true);
        // No frame runs in between: switching tilt off must clear the axis at once, or the machine
        // would go on steering.
        Assert.Equal(0, Axis(InputData.AXIS_STEER));
        Accelerometer.Set(default);
    }
}
