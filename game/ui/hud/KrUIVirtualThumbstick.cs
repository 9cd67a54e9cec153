using Kr.Localization;

namespace Kr.UI;

/// <summary>
/// An on-screen stick that pushes up to two axes. Icons around it show what each direction does. Keys that do the same move it, too.
/// </summary>
public sealed class KrUIVirtualThumbstick : KrUIVirtualInput, IPointerDownHook, IPointerUpHook, IPotentialDragHook, IDragHook
{
    public enum KrUIAxisOption { Both = 0, OnlyHorizontal = 1, OnlyVertical = 2 }

    /// <summary>How far the thumb can be pushed, in canvas units.</summary>
    public int movementRange = 100;

    /// <summary>A push shorter than this share of the way has no effect.</summary>
    public float deadZone = 0.15f;

    [Unused] public KrUIAxisOption axisToUse;
    public string horizontalAxisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL,
        verticalAxisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL;

    /// <summary>The pointer is measured from its pivot.</summary>
    public UiRect wrapperRect = null!;

    /// <summary>True for a stick that only shows the position of the axes and can't be touched.</summary>
    [Unused] public bool mirrorInput;

    private Vector2 startPos;
    private bool useX, useY, initialized, isHeld, isRearLever;
    private string? padStick;
    private CanvasGroup cGroup = null!;

    /// <summary>The ring in which the thumb moves, and the thumb.</summary>
    public Image? background, thumbBackground;

    /// <summary>Lies below everything and is darker while the stick is touched.</summary>
    public Graphic? ground;
    public Color idleGround, touchedGround;

    public CanvasGroup? iconGroup;
    public Image? iconLeft, iconRight, iconTop, iconBottom;

    /// <summary>The marks for directions in which nothing can move now.</summary>
    public Image? highlightLeft, highlightRight, highlightTop, highlightBottom;

    /// <summary>The keys that do the same. They are seen while the stick is at rest.</summary>
    public KeyCap? keyLeft, keyRight, keyTop, keyBottom;
    public CanvasGroup? restGroup;

    public Color inactiveColor = Color.White.WithAlpha(0.25f), activeColor = Color.White;
    public Color iconStartColor = Color.White.WithAlpha(0.25f), iconHoverColor = Color.White.WithAlpha(0.785f);

    /// <summary>How far an axis must be pushed for its icon to light up.</summary>
    public float iconHoverValue = 0.01f;

    /// <summary>The opacity of the icons while nobody touches the stick.</summary>
    public float iconRestAlpha;

    public override void Init()
    {
        if (initialized) return;
        cGroup = Object.GetOrAdd<CanvasGroup>();
        if (highlightAnimationControl) highlightAnimationControl.Init();
        if (!thumbBackground)
        {
            Log.Error("No Indicator set for Thumbstick :(  Why are you doing this?", this);
            Object.Destroy();
            return;
        }
        startPos = thumbBackground.UiRect.AnchoredPosition;
        useX = axisToUse != KrUIAxisOption.OnlyVertical;
        useY = axisToUse != KrUIAxisOption.OnlyHorizontal;
        SetIconsActive(false);
        initialized = true;
    }

    public void OnPotentialDrag(PointerEvent e) => e.HasDragThreshold = false;

    public void OnPointerDown(PointerEvent e)
    {
        if (!cGroup.Interactable) return;
        isHeld = true;
        SetIconsActive(true);
        UpdateIndicator(e);
    }

    public void OnDrag(PointerEvent e) { if (cGroup.Interactable) UpdateIndicator(e); }

    public void OnPointerUp(PointerEvent e)
    {
        SetIconsActive(false);
        Reset(instant: false);
    }

    /// <summary>The thumb follows the pointer. In a corner both axes are pushed fully, though the thumb stays on its circle.</summary>
    public void UpdateIndicator(PointerEvent pointerData)
    {
        Vector2 at = wrapperRect.FromScreen(pointerData.Position);
        if (useX) at.X = Math.Clamp(at.X, -movementRange, movementRange);
        if (useY) at.Y = Math.Clamp(at.Y, -movementRange, movementRange);
        UpdateAxes(at.X, at.Y);
        if (axisToUse == KrUIAxisOption.Both) at = Shorten(at, movementRange);
        else at = new(useX ? at.X : 0, useY ? at.Y : 0);
        thumbBackground!.UiRect.AnchoredPosition = at;
    }

    private static Vector2 Shorten(Vector2 way, float most) => way.LengthSquared() > most * most ? Vector2.Normalize(way) * most : way;

    public void UpdateAxes(float x, float y)
    {
        Vector2 push = (new Vector2(x, y) - startPos) / movementRange;
        push = push.Length() < deadZone ? Vector2.Zero : new(BeyondDeadZone(push.X), BeyondDeadZone(push.Y));
        if (!mirrorInput)
        {
            if (useX) Input.SetAxis(horizontalAxisName, push.X);
            if (useY) Input.SetAxis(verticalAxisName, push.Y);
        }
        SimulateHover(push);
    }

    private float BeyondDeadZone(float push) => MathF.Abs(push) < deadZone ? 0
        : push > 0 ? KrMath.CovertValueRange(push, deadZone, 1) : KrMath.CovertValueRange(push, -1, -deadZone, -1, 0);

    public override void Reset(bool instant)
    {
        isHeld = false;
        SetIconsActive(mirrorInput);
        thumbBackground!.UiRect.AnchoredPosition = Vector2.Zero;
        UpdateAxes(0, 0); // whatever the axes tell: one that was held while the screen was black tells 0
    }

    public override void SetEnabled(bool enable)
    {
        Init();
        base.SetEnabled(enable);
        cGroup.Interactable = enable && !mirrorInput;
        if (enable) RegisterForUpdate(KrUIManager.Instance);
        else UnregisterFromUpdate();
        if (mirrorInput) SetIconsActive(enable);
        else if (enable)
        {
            if (useX) Register(horizontalAxisName);
            if (useY) Register(verticalAxisName);
        }
        else
        {
            Reset(instant: true);
            Input.UnregisterAxis(horizontalAxisName);
            Input.UnregisterAxis(verticalAxisName);
        }
    }

    private static void Register(string axis)
    {
        Input.RegisterAxis(axis);
        Input.SetAxis(axis, 0);
    }

    /// <summary>While nobody holds it, the stick shows what the player's other devices do.</summary>
    public override void OnUpdate()
    {
        if (isHeld) return;
        Vector2 push = isRearLever ? new(0, KrRearLever.Push)
            : new(useX ? Input.GetAxis(horizontalAxisName) : 0, useY ? Input.GetAxis(verticalAxisName) : 0);
        thumbBackground!.UiRect.AnchoredPosition = Shorten(push, 1) * movementRange;
    }

    // What the player sees of the stick.

    public void SetIconsActive(bool value)
    {
        if (background) background.Color = value ? activeColor : inactiveColor;
        if (ground) ground.Color = value ? touchedGround : idleGround;
        if (thumbBackground && !mirrorInput) thumbBackground.Color = value ? activeColor : inactiveColor;
        if (iconGroup) iconGroup.Alpha = value ? 1 : iconRestAlpha;
        if (restGroup) restGroup.Alpha = value ? 0 : 1;
    }

    /// <summary>Lights up the icons that the stick points to, except where a direction is blocked.</summary>
    public void SimulateHover(Vector2 delta)
    {
        Light(iconTop, highlightTop, delta.Y > iconHoverValue);
        Light(iconRight, highlightRight, delta.X > iconHoverValue);
        Light(iconBottom, highlightBottom, delta.Y < -iconHoverValue);
        Light(iconLeft, highlightLeft, delta.X < -iconHoverValue);
    }

    private void Light(Image? icon, Image? marker, bool isPointedTo)
    {
        bool isBlocked = marker && marker.Object.ActiveSelf;
        Color color = isPointedTo && !isBlocked ? iconHoverColor : iconStartColor;
        if (icon) icon.Color = color;
        if (marker) marker.Color = color;
    }

    public void SetIcons(IconType horizontal, IconType vertical, bool swapIcons)
    {
        foreach (KeyCap? key in (ReadOnlySpan<KeyCap?>)[keyLeft, keyRight]) if (key) key.Object.SetActive(horizontal != IconType.None);
        foreach (KeyCap? key in (ReadOnlySpan<KeyCap?>)[keyTop, keyBottom]) if (key) key.Object.SetActive(vertical != IconType.None);
        if (help) help.Tell(new(NameOf(vertical), KrText.hud_UpDown), new(NameOf(horizontal), KrText.hud_LeftRight));
        Show(horizontal, iconLeft, iconRight);
        if (swapIcons) Show(vertical, iconBottom, iconTop);
        else Show(vertical, iconTop, iconBottom);
    }

    /// <summary>A gamepad moves what this stick moves with its shoulder buttons.</summary>
    internal void ShowRearLever(bool value)
    {
        if (value == isRearLever || !keyTop || !keyBottom) return;
        isRearLever = value;
        if (value) padStick = keyTop.PadIcon;
        keyTop.PadIcon = value ? "xbox_bumper_right" : padStick;
        keyBottom.PadIcon = value ? "xbox_bumper_left" : null;
    }

    private void Show(IconType type, Image? first, Image? last)
    {
        bool isShown = type != IconType.None;
        if (first) first.Object.SetActive(isShown);
        if (last) last.Object.SetActive(isShown);
        if (!isShown) return;
        Sprite?[] icons = KrUIManager.GetVirtualInputIcons(type);
        if (first) first.Sprite = icons[0];
        if (last) last.Sprite = icons[1];
    }

    [Unused]
    public void BlockAxis(string axisName, bool block)
    {
        BlockAxisPositive(axisName, block);
        BlockAxisNegative(axisName, block);
    }

    public void BlockAxisPositive(string axisName, bool block) =>
        Mark(axisName == verticalAxisName ? highlightTop : axisName == horizontalAxisName ? highlightRight : null, block);

    public void BlockAxisNegative(string axisName, bool block) =>
        Mark(axisName == verticalAxisName ? highlightBottom : axisName == horizontalAxisName ? highlightLeft : null, block);

    private static void Mark(Image? marker, bool block) { if (marker) marker.Object.SetActive(block); }
}
