namespace Kr.UI;

/// <summary>Whoever clicks the picture of a key presses that key, for as long as the mouse button is held.</summary>
internal sealed class PressesKeys : UiComponent, IPointerDownHook, IPointerUpHook, IPointerEnterHook, IPointerExitHook
{
    /// <summary>Finds the key that is shown at a point of the screen; none where the picture shows no key.</summary>
    private Func<Vector2, KeyCode> keyAt = null!;

    private KeyCode pressed;
    private Color? colorAtRest;

    /// <summary>All of the object answers. It needs a graphic that is a pointer target.</summary>
    public static void Of(SceneObject shown, Func<KeyCode> key) => Of(shown, _ => key());

    /// <summary>For a key that lies beside the control that it stands for.</summary>
    public static void Of(KeyCap cap) => Of(cap.Object, () => cap.Key);

    public static void Of(SceneObject shown, Func<Vector2, KeyCode> keyAt) => shown.Add<PressesKeys>(p => p.keyAt = keyAt);

    public void OnPointerDown(PointerEvent e)
    {
        Release();
        KeyCode key = keyAt(e.Position);
        if (key == KeyCode.None || KeyCap.IsMouseButton(key)) return;
        pressed = key;
        Buttons.Press(key);
    }

    public void OnPointerUp(PointerEvent e) => Release();

    /// <summary>A line with a key lights up, as every button does.</summary>
    public void OnPointerEnter(PointerEvent e)
    {
        if (colorAtRest is not null || Object.Get<Image>() is not { } plate) return;
        colorAtRest = plate.Color;
        plate.Color = Palette.Control;
    }

    public void OnPointerExit(PointerEvent e) => Darken();

    // What the key has opened may take the picture away before the mouse lets go.
    protected override void OnDisable()
    {
        Release();
        Darken();
    }

    private void Darken()
    {
        if (colorAtRest is { } color) Object.Get<Image>()!.Color = color;
        colorAtRest = null;
    }

    private void Release()
    {
        Buttons.Release(pressed);
        pressed = KeyCode.None;
    }
}
