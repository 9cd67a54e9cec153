/*
 * Feeds presses, mouse moves, typed text and touches into the static input classes, as a window
 * would between two frames, then runs frames and checks what the game sees. Input waits until a
 * frame takes it up, and whatever would hide an earlier change is left for a later frame. The last
 * test needs no frame, as it hands times straight to the filter for doubled clicks.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public class InputTests : EngineTest
{
    private static (bool Down, bool Held, bool Up) State(KeyCode code) =>
        (Buttons.WentDown(code), Buttons.IsHeld(code), Buttons.WentUp(code));

    [Fact]
    public void A_key_tapped_between_two_frames_is_seen_down_once_and_up_once()
    {
        // Each change of the same key takes a frame of its own: down, up, down again, and in the
        // fourth frame only held.
        Buttons.Press(KeyCode.W);
        Buttons.Release(KeyCode.W);
        Buttons.Press(KeyCode.W);
        Frame();
        Assert.Equal((true, true, false), State(KeyCode.W));
        Assert.True(Buttons.AnyWentDown && Buttons.AnyIsHeld);
        Frame();
        Assert.Equal((false, false, true), State(KeyCode.W));
        Frame();
        Assert.Equal((true, true, false), State(KeyCode.W));
        Frame();
        Assert.Equal((false, true, false), State(KeyCode.W));
    }

    [Fact]
    public void A_click_in_a_slow_frame_happens_where_the_mouse_was()
    {
        Mouse.MoveTo(new(100, 50));
        Buttons.Press(KeyCode.MouseLeft);
        Buttons.Release(KeyCode.MouseLeft);
        // This move comes after the release, so it must wait until the frame that shows the
        // release is over.
        Mouse.MoveTo(new(300, 60));
        Mouse.Scroll(new(0, 1));
        Mouse.Scroll(new(0, 2));
        Frame();
        Assert.Equal((new Vector2(100, 50), true), (Mouse.Position, Buttons.WentDown(KeyCode.MouseLeft)));
        Frame();
        Assert.Equal((new Vector2(100, 50), true), (Mouse.Position, Buttons.WentUp(KeyCode.MouseLeft)));
        Frame();
        // Both waiting scrolls add up to 3, and the move counts from the click: 300 - 100 and 60 -
        // 50.
        Assert.Equal((new Vector2(300, 60), new Vector2(200, 10), new Vector2(0, 3)), (Mouse.Position, Mouse.Delta, Mouse.Wheel));
        Frame();
        Assert.Equal((Vector2.Zero, Vector2.Zero), (Mouse.Delta, Mouse.Wheel));
    }

    [Fact]
    public void A_machine_that_types_faster_than_the_game_leaves_no_backlog()
    {
        for (int i = 0; i < 5000; i++)
        {
            Buttons.Press(KeyCode.A);
            Buttons.Release(KeyCode.A);
        }
        // At one change a frame, the 10,000 changes would keep the key flickering far beyond these
        // 202 frames.
        Frame(202);
        Assert.Equal((false, false, false), State(KeyCode.A));
    }

    [Fact]
    public void Losing_the_keyboard_lets_go_of_every_key()
    {
        Buttons.Press(KeyCode.W);
        Buttons.Press(KeyCode.Pad1Button0);
        Frame();
        Buttons.ReleaseAll();
        Frame();
        Assert.True(Buttons.WentUp(KeyCode.W) && Buttons.WentUp(KeyCode.Pad1Button0) && !Buttons.AnyIsHeld);
    }

    [Fact]
    public void Text_fields_see_typed_text_and_repeated_keys_in_order()
    {
        Keyboard.Type("Gr");
        Keyboard.Type("ün");
        Buttons.Press(KeyCode.Backspace);
        Frame();
        Assert.Equal("Grün", Keyboard.Text);
        Buttons.Press(KeyCode.Backspace);
        Buttons.Press(KeyCode.Backspace);
        Frame();
        Assert.Equal([KeyCode.Backspace, KeyCode.Backspace], Buttons.Struck);
        // Backspace was still held from the frame before, so the repeats are struck but do not go
        // down again.
        Assert.Equal(("", false), (Keyboard.Text, Buttons.WentDown(KeyCode.Backspace)));
    }

    [Fact]
    public void Fingers_begin_move_and_end_in_frames_of_their_own()
    {
        Touches.Press(7, new(10, 10));
        Touches.Move(7, new(20, 10));
        Touches.Move(7, new(30, 10));
        Touches.Press(8, new(5, 5));
        Touches.Lift(7, new(30, 20));
        var seen = new List<string>();
        for (int i = 0; i < 4; i++)
        {
            Frame();
            seen.Add(string.Join(' ', Touches.All.Select(t => $"{t.Finger}{t.Phase}{t.Delta.X},{t.Delta.Y}")));
        }
        // Finger 7 moves twice and lifts in its second frame, which sums up to (30, 20) - (10,
        // 10).
        Assert.Equal(["7Began0,0", "7Ended20,10 8Began0,0", "8Still0,0", "8Still0,0"], seen);
    }

    /// <summary>A window manager passes on a click that it has looked at, and the system reports both.</summary>
    [Fact]
    public void A_click_that_is_reported_twice_counts_once()
    {
        const ulong Millisecond = 1_000_000;
        var echo = new ClickEcho();
        (int Button, ulong At)[] presses = [(1, 500), (1, 520), (1, 620), (3, 625), (1, 900), (1, 901)];
        // The second press comes 20 ms after the first and is an echo; the third comes 100 ms
        // after that and is not. Another button in between has no echo of its own.
        Assert.Equal([false, true, false, false, false, true], presses.Select(press => echo.Is(press.Button, press.At * Millisecond)));
    }
}
