using System.Numerics;

namespace Kr.Engine;

/// <summary>Mouse, touch, keyboard and gamepad as players expect them. Each step can be replaced.</summary>
public class StandardInputModule : PointerInputModule
{
    /// <summary>Moves per second while a direction is held, after the first repeat.</summary>
    public float ActionsPerSecond { get; set; } = 10;

    /// <summary>Seconds until a held direction repeats.</summary>
    public float RepeatDelay { get; set; } = 0.5f;

    /// <summary>The object under the mouse.</summary>
    public SceneObject? FocusedByMouse { get; protected set; }

    public override void Process() => throw new NotImplementedException();

    /// <summary>Lets the selected object have the frame to itself; true when it takes it.</summary>
    protected virtual bool SendUpdateEventToSelectedObject() => throw new NotImplementedException();

    protected virtual bool SendMoveEventToSelectedObject() => throw new NotImplementedException();

    protected virtual bool SendSubmitEventToSelectedObject() => throw new NotImplementedException();

    /// <summary>Where stick or arrow keys point.</summary>
    protected virtual Vector2 GetRawMoveVector() => throw new NotImplementedException();

    /// <summary>True when there are fingers on the screen.</summary>
    protected virtual bool ProcessTouchEvents() => throw new NotImplementedException();

    protected virtual void ProcessMouseEvent() => throw new NotImplementedException();
}
