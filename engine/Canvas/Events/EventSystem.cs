using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Brings pointers, keys and gamepad to the interface, and knows what is selected. Switched off, the interface hears nothing.
/// Its input module decides which devices are read.
/// </summary>
public sealed class EventSystem : Component
{
    /// <summary>The one that is switched on, or null.</summary>
    public static EventSystem? Current { get; private set; }

    public SceneObject? Selected => throw new NotImplementedException();

    /// <summary>Selected when the module starts and nothing else is.</summary>
    public SceneObject? FirstSelected { get; set; }

    /// <summary>True while objects are told of a change of the selection; it cannot be changed meanwhile.</summary>
    public bool IsSelecting => throw new NotImplementedException();

    /// <summary>Off: keys and gamepad neither move the selection nor press anything.</summary>
    public bool SendsNavigation { get; set; } = true;

    /// <summary>Pixels that a pointer must move before a press becomes a drag.</summary>
    public float DragThreshold { get; set; } = 10;

    public void Select(SceneObject? thing, UiEvent? e = null) => throw new NotImplementedException();

    /// <summary>A pointer is over something of the interface.</summary>
    public bool IsPointerOver(int pointerId = PointerEvent.Mouse) => throw new NotImplementedException();

    /// <summary>Adds every object whose graphic lies under a screen point, the topmost first.</summary>
    public static void ObjectsAt(Vector2 screen, List<SceneObject> into) => throw new NotImplementedException();

    public static SceneObject? TopObjectAt(Vector2 screen) => throw new NotImplementedException();
}
