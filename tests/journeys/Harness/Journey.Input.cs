using System.Numerics;
using Kr;
using Kr.Engine;

namespace Journeys;

public abstract partial class Journey
{
    protected static void Press(KeyCode code) => Buttons.Press(code);

    protected static void Release(KeyCode code) => Buttons.Release(code);

    /// <summary>Presses a key or button for a while.</summary>
    protected void Hold(KeyCode code, float seconds)
    {
        Press(code);
        Pass(seconds);
        Release(code);
        Step();
    }

    protected void Tap(KeyCode code) => Hold(code, 0.05f);

    protected void Type(string text)
    {
        Keyboard.Type(text);
        Step();
    }

    /// <summary>Moves the mouse to a point in pixels from the lower left corner.</summary>
    protected void PointAt(Vector2 point)
    {
        Mouse.MoveTo(point);
        Step();
    }

    /// <summary>Moves the mouse to where a place in the world is seen.</summary>
    protected void PointAtPlace(Vector3 place)
    {
        Vector3 seen = KrCameraManager.CurrentCamera!.WorldToView(place);
        PointAt(new Vector2(seen.X, seen.Y) * Display.Size);
    }

    protected void Click(Vector2 point, KeyCode button = KeyCode.MouseLeft)
    {
        PointAt(point);
        Tap(button);
    }

    protected void Drag(Vector2 from, Vector2 to, float seconds = 0.3f, KeyCode button = KeyCode.MouseLeft)
    {
        PointAt(from);
        Press(button);
        Step();
        int steps = Math.Max(1, (int)(seconds / FrameLength));
        for (int i = 1; i <= steps; i++) PointAt(Vector2.Lerp(from, to, (float)i / steps));
        Release(button);
        Step();
    }

    /// <summary>Plugs in a gamepad and gives its number.</summary>
    protected int PlugInPad(string name = "Test pad")
    {
        int pad = Gamepads.Connect(name);
        Step();
        return pad;
    }

    protected void Push(int pad, int axis, float value)
    {
        Gamepads.MoveAxis(pad, axis, value);
        Step();
    }
}
