/*
 * Keeps a small bar floating over a target in the world and fades it out once nobody registers it
 * any more. A Setup overload stores the source and starts the late updates; each of these moves
 * the bar, refreshes its value and counts the time, which RefreshItem sets back to zero. When the
 * time is up the bar fades and ShutDown unregisters it with the controller, which calls
 * DisableItem and puts it into the pool. As bars are reused, Setup must overwrite whatever an
 * earlier use left behind.
 */
using Kr.MachineSystem;
using static Kr.UI.KrUIStateController;

namespace Kr.UI;

/// <summary>A bar that follows something in the world.</summary>
public sealed class KrUIStateControllerItem : KrBehaviour
{
    private const float Width = 176, Height = 60, Duration = 1.5f, PlateAlpha = 0.7f;

    /// <summary>Below this share the bar is shown in the warning colour.</summary>
    private const float Worn = 0.3f;

    public UiRect rTrans = null!;
    public Image spriteFillState = null!, spriteIcon = null!;
    public Drawing background = null!;
    public KrUIAnimationControl aniControl = null!;

    /// <summary>Seconds for which it stays after it was last registered.</summary>
    public float itemDuration = 1;

    /// <summary>How fast the bar of a machine's condition follows, per second.</summary>
    public float lerpFactor = 1;

    private KrUIStateController stateController = null!;
    private IKrFillState? fillStateProvider;
    private KrMachine? machine;
    private string id = "";
    private StateType type;
    private Transform target = null!;
    /// <summary>
    /// Seconds since the last registration, the share shown by the bar, and the height above the
    /// target's position at which the bar floats.
    /// </summary>
    private float currentTime, currentValue, raise;

    internal static KrUIStateControllerItem Build(KrUIStateController owner)
    {
        SceneObject place = owner.itemRoot.Object.AddChild("State");
        // The pivot is the middle of the lower edge, so the anchored position is the tip of the
        // pointer. Leave counts on this: the bar reaches Width / 2 to each side and Height
        // upwards.
        place.UiRect.Pin(new(0.5f), new(0.5f, 0), Vector2.Zero, new(Width, Height));
        place.SetActive(false);
        Kit kit = Kit.In(place);
        Drawing plate = kit.Draw(kit.Area, static pen =>
        {
            pen.Fill(new(0, 0, Width, 48), pen.Color, 24);
            pen.Polygon([new(Width / 2 - 11, 48), new(Width / 2 + 11, 48), new(Width / 2, Height)], pen.Color);
        }, "Plate");
        return place.Add<KrUIStateControllerItem>(i =>
        {
            i.stateController = owner;
            i.rTrans = place.UiRect;
            i.background = plate;
            i.spriteIcon = kit.Icon("x50_Icons_FillMachine", 28, 24, 32, Palette.Text);
            i.spriteFillState = HudParts.Fill(kit, new(54, 18, 104, 12), Palette.Lime);
            i.aniControl = place.Add<KrUIAnimationControl>(c =>
            {
                c.canvasAnimations = [new() { cGroup = kit.Fader }];
                c.duration = Motion.Hud;
            });
            i.aniControl.Init();
            // Begins faded out, so that the first Setup has something to fade in from.
            i.aniControl.InstantTransition(KrUIAnimation.State.Disabled);
        });
    }

    internal void Setup(IKrFillState provider, Transform target)
    {
        fillStateProvider = provider;
        Setup(StateType.FillState, target, provider.FillState, KrSprite.x50_Icons_FillMachine, PlateAlpha, 1, 1);
        raise = 2;
    }

    internal void Setup(KrMachine worn, Transform target)
    {
        machine = worn;
        Setup(StateType.MaintenanceState, target, worn.data.MachineCondition, KrSprite.x50_Icons_RepairSpeed, PlateAlpha, 1, 1);
        // Half a unit above the top of the machine's trigger box: a centre at 1 and a height of 2
        // give 1 + 1 + 0.5 = 2.5.
        raise = worn.data.triggerCenter.Y + worn.data.triggerSize.Y / 2 + 0.5f;
    }

    internal void Setup(string key, Transform target, float progress, KrSprite sprite, float backgroundAlpha, float iconAlpha,
        float progressAlpha)
    {
        id = key;
        Setup(StateType.Progress, target, progress, sprite, backgroundAlpha, iconAlpha, progressAlpha);
        raise = 0;
    }

    private void Setup(StateType shown, Transform followed, float value, KrSprite sprite, float backgroundAlpha, float iconAlpha,
        float progressAlpha)
    {
        // Has to be set before ShowValue, which picks the colour by type.
        type = shown;
        target = followed;
        currentValue = value;
        currentTime = 0;
        itemDuration = Duration;
        spriteIcon.Sprite = KrUIManager.GetIcon(sprite);
        spriteIcon.Color = Palette.Text.WithAlpha(iconAlpha);
        background.Color = Color.Black.WithAlpha(backgroundAlpha);
        ShowValue(progressAlpha);
        Object.SetActive(true);
        RegisterForLateUpdate(KrUIManager.Instance);
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: false);
    }

    internal void RefreshItem() => currentTime = 0;

    /// <summary>
    /// Only stores the progress; it is drawn by the next late update that finds the target in view.
    /// </summary>
    internal void RefreshItem(float progress)
    {
        currentTime = 0;
        currentValue = progress;
    }

    internal void DisableItem()
    {
        aniControl.InstantTransition(KrUIAnimation.State.Disabled);
        currentTime = 0;
        Object.SetActive(false);
        UnregisterFromLateUpdate();
        // Let go so that a pooled bar doesn't hold on to its source. ShutDown has already handed
        // it to the controller as the key by then.
        fillStateProvider = null;
        machine = null;
    }

    public override void OnLateUpdate()
    {
        // The value is refreshed only while the bar can be placed, but the time below runs on
        // regardless, so a bar behind the camera expires too.
        if (Follow())
        {
            // A fill state is taken over at once and a machine's condition is approached
            // gradually, while progress stays as RefreshItem left it.
            if (type == StateType.FillState) currentValue = fillStateProvider!.FillState;
            else if (type == StateType.MaintenanceState)
                currentValue = KrGlide.Lerp(currentValue, machine!.data.MachineCondition, Clock.UnscaledDelta * lerpFactor);
            // The alpha given to Setup is stored nowhere but in the colour, so it is read back
            // from there.
            ShowValue(spriteFillState.Color.A);
        }
        currentTime += Clock.UnscaledDelta;
        if (currentTime >= itemDuration) aniControl.StartAnimation(KrUIAnimation.State.Disabled, ShutDown, instant: false);
    }

    private void ShowValue(float alpha)
    {
        // Steps that can be seen.
        spriteFillState.FillAmount = MathF.Round(currentValue * 100) / 100;
        // Judged by the unrounded value: a condition of 0.296 is drawn as 0.3 but already in red.
        spriteFillState.Color = (type == StateType.MaintenanceState && currentValue < Worn ? Palette.BrightRed : Palette.Lime).WithAlpha(
            alpha);
    }

    /// <summary>Moves the bar to its target; false while the target is behind the camera.</summary>
    private bool Follow()
    {
        // Without a target or camera the bar stays where it was and runs out of time.
        if (target.Object == null || KrCameraManager.CurrentCamera is not { } camera) return false;
        Vector3 seen = camera.WorldToView(target.Position + Vector3.UnitY * raise);
        if (seen.Z <= 0)
        {
            // Hidden by scale rather than deactivated, so that late updates go on and can bring it
            // back; PushAway takes the zero scale as a sign that it is out of the way.
            rTrans.LocalScale = Vector3.Zero;
            return false;
        }
        Vector2 place = stateController.itemRoot.FromScreen(new Vector2(seen.X, seen.Y) * Display.Size);
        place = KeepClear(new(MathF.Round(place.X), MathF.Round(place.Y)));
        place = stateController.MakeWay(this, place); // last: a panel may have pushed two bars to the same height
        if (rTrans.LocalScale != Vector3.One) rTrans.LocalScale = Vector3.One;
        if (rTrans.AnchoredPosition != place) rTrans.AnchoredPosition = place;
        return true;
    }

    /// <summary>Panels and hints at the upper edge would cover the bar, and so would the controls at the lower one.</summary>
    private Vector2 KeepClear(Vector2 place)
    {
        if (KrUIHUDController.Instance is { } hud)
        {
            // The place is handed from one panel to the next, so a bar under several of them ends
            // up below the lowest.
            foreach (UiRect panel in hud.Panels)
                if (hud.IsSeen(panel)) place = Leave(panel.OnScreen, place, isUpper: true);
            foreach (KrUIVirtualInput control in hud.Controls)
                if (control.Object.ActiveInHierarchy) place = Leave(control.rTrans.OnScreen, place, isUpper: false);
        }
        Rect? hint = KrUIWindowController.Instance ? KrUIWindowController.Instance.overlayWindow.OverView : null;
        return hint is { } banner ? Leave(banner, place, isUpper: true) : place;
    }

    /// <summary>
    /// Moves the bar only vertically, and only if it overlaps the cover sideways. Below an upper
    /// cover that starts at 300, the tip may be at most 300 - 8 - 60 = 232, as the bar's height
    /// lies above it; over a lower cover that ends at 100 it must be at least 108. A place already
    /// beyond the limit is kept.
    /// </summary>
    private Vector2 Leave(Rect cover, Vector2 place, bool isUpper)
    {
        const float Gap = 8;
        UiRect root = stateController.itemRoot;
        Vector2 low = root.FromScreen(cover.Position), high = root.FromScreen(new(cover.XMax, cover.YMax));
        if (place.X + Width / 2 < low.X || place.X - Width / 2 > high.X) return place;
        return place with
        {
            Y = isUpper ? MathF.Min(place.Y, MathF.Floor(low.Y - Gap - Height)) : MathF.Max(place.Y, MathF.Ceiling(high.Y + Gap)),
        };
    }

    /// <summary>The nearest place for another bar at which it doesn't lie over this one.</summary>
    internal Vector2 PushAway(Vector2 place)
    {
        if (rTrans.LocalScale == Vector3.Zero) return place;
        Vector2 own = rTrans.AnchoredPosition, away = place - own;
        // Overlap on each axis; the bar gives way along the smaller one. A place 100 to the right
        // and 10 above gives 76 across and 50 up, so it moves up to 60 above and keeps its X. Zero
        // or less on either axis means that the two don't overlap.
        float across = Width - MathF.Abs(away.X), up = Height - MathF.Abs(away.Y);
        if (across <= 0 || up <= 0) return place;
        return across < up
            ? place with { X = own.X + (away.X > 0 ? Width : -Width) }
            : place with { Y = own.Y + (away.Y > 0 ? Height : -Height) };
    }

    /// <summary>
    /// The type tells which key is valid and thus which of the controller's dictionaries holds this
    /// bar.
    /// </summary>
    private void ShutDown()
    {
        if (type == StateType.FillState) stateController.UnregisterItem(fillStateProvider!);
        else if (type == StateType.MaintenanceState) stateController.UnregisterItem(machine!);
        else stateController.UnregisterItem(id);
    }
}
