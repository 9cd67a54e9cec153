namespace Kr.UI;

/// <summary>An on-screen stick that pushes up to two axes. Icons around it show what each direction does.</summary>
public sealed partial class KrUIVirtualThumbstick : KrUIVirtualInput, IPointerDownHook, IPointerUpHook, IPotentialDragHook, IDragHook
{
    public enum KrUIAxisOption { Both = 0, OnlyHorizontal = 1, OnlyVertical = 2 }

    /// <summary>How far the thumb can be pushed, in canvas units.</summary>
    public int movementRange = 100;

    /// <summary>A push shorter than this share of the way has no effect.</summary>
    public float deadZone = 0.15f;

    public KrUIAxisOption axisToUse;
    public string horizontalAxisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL,
        verticalAxisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL;

    /// <summary>The pointer is measured from its pivot.</summary>
    public UiRect wrapperRect = null!;

    /// <summary>True for a stick that only shows the position of the axes and can't be touched.</summary>
    public bool mirrorInput;

    private Vector2 startPos;
    private bool useX, useY, initialized;
    private CanvasGroup cGroup = null!;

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
        SetIconsActive(mirrorInput);
        thumbBackground!.UiRect.AnchoredPosition = Vector2.Zero;
        if (useX && Input.GetAxis(horizontalAxisName) != 0 || useY && Input.GetAxis(verticalAxisName) != 0) UpdateAxes(0, 0);
        if (!instant || mirrorInput) return;
        if (useX) Input.SetAxis(horizontalAxisName, 0);
        if (useY) Input.SetAxis(verticalAxisName, 0);
    }

    public override void SetEnabled(bool enable)
    {
        Init();
        base.SetEnabled(enable);
        cGroup.Interactable = enable && !mirrorInput;
        if (mirrorInput)
        {
            SetIconsActive(enable);
            if (enable) RegisterForUpdate(KrUIManager.Instance);
            else UnregisterFromUpdate();
        }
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

    /// <summary>Moves a stick that mirrors the player's input.</summary>
    public override void OnUpdate()
    {
        var push = new Vector2(Input.GetAxis(horizontalAxisName), Input.GetAxis(verticalAxisName));
        thumbBackground!.UiRect.AnchoredPosition = Shorten(push, 1) * movementRange;
    }
}
