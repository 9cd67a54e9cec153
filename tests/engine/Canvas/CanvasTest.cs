/*
 * Sets up a screen, an event system and a root canvas before each test and offers helpers that
 * place things and play mouse and keys. Screen and input are static state, so the constructor sets
 * them, and Dispose resets the queue and the screen size for whatever runs next. The input helpers
 * run a frame themselves, so a caller can check the outcome at once.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

/// <summary>Gives each test a canvas of 400 by 300 pixels, an event system and a mouse.</summary>
public abstract class CanvasTest : EngineTest
{
    protected readonly SceneObject Root;

    protected CanvasTest()
    {
        CanvasPictures.SetScreen(400, 300);
        InputQueue.Reset();
        EventSystem.Device = UsedDevice.Pointer;
        var events = new SceneObject("Events");
        events.Add<EventSystem>();
        events.Add<StandardInputModule>();
        Root = UiRect.Create("Canvas");
        Root.Add<Canvas>();
        Frame();
    }

    public override void Dispose()
    {
        base.Dispose();
        InputQueue.Reset();
        CanvasPictures.SetScreen(1280, 720);
    }

    /// <summary>An object with a component, at an area of its parent.</summary>
    protected static T Put<T>(SceneObject parent, float x, float y, float width, float height, string name = "") where T : Component, new()
    {
        T made = parent.AddChild<T>(name.Length > 0 ? name : typeof(T).Name);
        // Cover counts y down from the top edge of the parent, while OnScreen counts it up from
        // the bottom of the screen.
        made.Object.UiRect.Cover(new(x, y, width, height));
        return made;
    }

    /// <summary>A button that can be hit, at an area of the canvas.</summary>
    protected Button PutButton(float x, float y, float width = 80, float height = 30, SceneObject? parent = null) =>
        Put<Image>(parent ? parent : Root, x, y, width, height).Object.Add<Button>();

    protected static Vector2 Middle(Component thing) => thing.Object.UiRect.OnScreen.Center;

    protected static void Point(Vector2 at)
    {
        Mouse.MoveTo(at);
        Frame();
    }

    protected static void Down()
    {
        Buttons.Press(KeyCode.MouseLeft);
        Frame();
    }

    protected static void Up()
    {
        Buttons.Release(KeyCode.MouseLeft);
        Frame();
    }

    protected static void Click(Vector2 at)
    {
        Point(at);
        Down();
        Up();
    }

    protected static void Tap(KeyCode key)
    {
        // Press and release get a frame each, so the key is seen going down before it comes up.
        Buttons.Press(key);
        Frame();
        Buttons.Release(key);
        Frame();
    }

    /// <summary>
    /// Relies on the event system that the constructor adds.
    /// </summary>
    protected static EventSystem Events => EventSystem.Current!;
}
