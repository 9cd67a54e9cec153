using System.Numerics;

namespace Kr.Engine;

/// <summary>What happened to an interface object.</summary>
public class UiEvent
{
    /// <summary>Set by whoever has dealt with it.</summary>
    public bool IsUsed { get; private set; }

    public void Use() => IsUsed = true;

    public void Reset() => IsUsed = false;
}

public enum MoveDirection { Left, Up, Right, Down, None }

/// <summary>A step from one control to its neighbour.</summary>
public sealed class MoveEvent : UiEvent
{
    public Vector2 Vector { get; set; }

    public MoveDirection Direction { get; set; }

    /// <summary>The direction a stick or pair of keys points to; none while it is pushed less than the dead zone.</summary>
    public static MoveDirection DirectionOf(Vector2 vector, float deadZone = 0.6f)
    {
        if (vector.LengthSquared() < deadZone * deadZone) return MoveDirection.None;
        if (MathF.Abs(vector.X) > MathF.Abs(vector.Y)) return vector.X > 0 ? MoveDirection.Right : MoveDirection.Left;
        return vector.Y > 0 ? MoveDirection.Up : MoveDirection.Down;
    }
}

public enum PointerButton { Left, Right, Middle }

/// <summary>
/// One mouse button or finger: where it is, what it has pressed and what it drags. The same object serves a whole gesture.
/// </summary>
public sealed class PointerEvent : UiEvent
{
    public const int Mouse = -1, RightMouse = -2, MiddleMouse = -3;

    /// <summary>A finger's number, or one of the mouse's constants.</summary>
    public int PointerId { get; set; } = Mouse;

    public PointerButton Button { get; set; }

    /// <summary>Screen pixels from the lower left corner.</summary>
    public Vector2 Position { get; set; }

    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    public Vector2 Scroll { get; set; }

    /// <summary>The topmost object under the pointer.</summary>
    public SceneObject? Over { get; set; }

    /// <summary>The object that was told last that the pointer is over it.</summary>
    public SceneObject? Entered { get; set; }

    /// <summary>The object that is told of the release. Replacing it during a press lets a finger slide onto another button.</summary>
    public SceneObject? Pressed { get; set; }

    public SceneObject? Dragged { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>A drag begins only after the pointer has moved some way. Sliders switch this off.</summary>
    public bool HasDragThreshold { get; set; } = true;

    /// <summary>The release will be a click unless a drag has begun.</summary>
    public bool CanClick { get; set; }

    /// <summary>Clicks on the same object in quick succession, this one included.</summary>
    public int ClickCount { get; set; }

    /// <summary>Unscaled time of the last press.</summary>
    public double PressTime { get; set; }

    internal readonly List<SceneObject> Hovered = [];

    internal SceneObject? LastPressed;
}
