using System.Numerics;

namespace Kr.Engine;

/// <summary>The usual way in which mouse and fingers press, click, drag and scroll.</summary>
public abstract class PointerInputModule : InputModule
{
    /// <summary>The pointer's event with this number; it lives until the pointer is gone.</summary>
    public PointerEvent Pointer(int pointerId) => throw new NotImplementedException();

    /// <summary>Finds what lies under a pointer and tells objects that it came or went.</summary>
    protected void MovePointer(PointerEvent e, Vector2 position) => throw new NotImplementedException();

    protected void Press(PointerEvent e) => throw new NotImplementedException();

    protected void Release(PointerEvent e) => throw new NotImplementedException();

    /// <summary>Begins or goes on with a drag after the pointer has moved.</summary>
    protected void Drag(PointerEvent e) => throw new NotImplementedException();

    /// <summary>Tells everything under the pointer that it is gone, and forgets it.</summary>
    protected void RemovePointer(PointerEvent e) => throw new NotImplementedException();

    protected void ClearSelection() => throw new NotImplementedException();
}
