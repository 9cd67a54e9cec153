using Kr.Localization;
using Kr.MachineSystem;
using Kr.TrafficSystem;

namespace Kr.UI;

/// <summary>
/// An arrow below the instructions that shows the way along roads and through gates, and tells how far it still is to the goal. A crane's
/// driver sees where the goods are that have left the picture.
/// </summary>
public sealed class WaySign : UiComponent
{
    internal const float Width = 120;

    private const float Height = 130, Radius = 44, Rim = 4, Gap = 12;

    /// <summary>Metres at which the sign over the place itself is plain to see, even if it hangs in the steel of a plant.</summary>
    private const float Arrived = 15;

    /// <summary>From the place up to that sign.</summary>
    private static readonly Vector3 toSign = new(0, 5, 0);

    /// <summary>The way is told in steps of so many metres, and the last of them one by one.</summary>
    private const int Step = 10;

    /// <summary>Metres within which the arrow points straight at a place that is in sight, wherever the road would lead.</summary>
    private const float Beside = 30;

    /// <summary>Half the size of what has to pass to the goal, in metres.</summary>
    private static readonly Vector3 front = new(1.3f, 0.2f, 0.1f);

    private static readonly int walls = KrLayerManager.Mask(KrLayer.Default);

    private readonly GuidedWay way = new(MainThread.Work);
    private KrUIMinimap minimap = null!;
    private UiRect arrow = null!;
    private KrUIText distance = null!;
    private int shownMetres = -1;

    internal static WaySign Build(SceneObject hud, KrUIMinimap minimap)
    {
        Kit kit = Kit.Pinned(hud, "Way", new(0, 1), Width, Height);
        float middle = Width / 2;
        kit.Disc(middle, Radius, Radius, Palette.DarkGlass).IsPointerTarget = false;
        Image arrow = kit.Icon("way_arrow", middle, Radius, 2 * (Radius - Rim), Palette.Yellow);
        arrow.IsPointerTarget = false;
        Area below = new Area(0, 2 * Radius, Width, Height - 2 * Radius).Inset(4, 3);
        kit.Plate(below, Palette.DarkGlass, below.Height / 2, "Plate").IsPointerTarget = false; // clouds are white, too
        KrUIText distance = kit.Label<KrUIText>(below, "", Lettering.SmallStrong, Palette.Text, TextAlign.Center);
        distance.IsPointerTarget = false;
        kit.Fader.BlocksPointer = false;
        kit.Parent.SetActive(false);
        return kit.Parent.Add<WaySign>(sign =>
        {
            sign.minimap = minimap;
            sign.arrow = arrow.UiRect;
            sign.distance = distance;
        });
    }

    /// <summary>Degrees to the right of where the player looks at which the way goes on, as the arrow shows.</summary>
    public float Direction { get; private set; }

    /// <summary>Once a frame.</summary>
    internal void Follow()
    {
        Camera? camera = KrCameraManager.CurrentCamera;
        bool isFree = camera && KrAdministration.GameRunning && !KrAdministration.CinematicActive;
        KrMachine? machine = KrMachineManager.CurrentMachine;
        (Vector3 Ahead, float Left)? way = isFree && machine ? FindUnseen(machine, camera!) : null;
        if (Object.ActiveSelf != way.HasValue) Object.SetActive(way.HasValue);
        if (way is not { } found) return;
        Point(found.Ahead, found.Left, camera!.Transform.Forward);
        StandBelowHint();
    }

    /// <summary>The way to a goal that isn't plain to see: that of the drive, or of a crane's hook.</summary>
    private (Vector3 Ahead, float Left)? FindUnseen(KrMachine machine, Camera camera)
    {
        if (machine.currentMachineState != KrMachineState.Drive) return FindForHook(machine, camera);
        if (!minimap.LeadsPlayer) return null;
        (Vector3 Ahead, float Left) way = FindWay(machine);
        bool isUnseen = way.Left > 1 && !Shows(camera, minimap.Goal) && !Shows(camera, minimap.Goal + toSign);
        return way.Left > Arrived || isUnseen ? way : null;
    }

    /// <summary>The plates on the ground that lead a hook to its goal end at the edge of the picture.</summary>
    private static (Vector3 Ahead, float Left)? FindForHook(KrMachine machine, Camera camera)
    {
        if (machine.hookComponents is not [var hook, ..] || hook.GoalInReach is not { } goal || Shows(camera, goal)) return null;
        Vector3 way = (goal - hook.Transform.Position) with { Y = 0 };
        return way.Length() is > 1 and var left ? (way, left) : null;
    }

    /// <summary>However many lines that takes.</summary>
    private void StandBelowHint()
    {
        float height = UsualHeight;
        if (KrUIWindowController.Instance && KrUIWindowController.Instance.overlayWindow.OverView is { } hint)
            height = MathF.Min(height, (hint.Y / Display.Height - 1) * UiRect.ParentRect!.Size.Y - Gap);
        if (UiRect.AnchoredPosition.Y != height) UiRect.AnchoredPosition = UiRect.AnchoredPosition with { Y = height };
    }

    /// <summary>From the upper edge of the screen, below a hint of one line.</summary>
    internal float UsualHeight { get; set; }

    /// <summary>Gives the direction in which it goes on from the machine, and the metres to the goal.</summary>
    private (Vector3 Ahead, float Left) FindWay(KrMachine machine)
    {
        Vector3 place = machine.GetPosition();
        Vector3 ahead = machine.MainTransform is { } body ? body.Forward : default;
        way.Follow(place, minimap.Goal, machine.AbsCurrentSpeed / KrMachine.KmhPerMetrePerSecond, ahead);
        Vector3 straight = (minimap.Goal - place) with { Y = 0 };
        return IsInSight(place, straight) ? (straight, straight.Length()) : (way.Next - place, way.Left);
    }

    /// <summary>The goal is near, and no wall, fence or post stands where the machine would pass.</summary>
    private static bool IsInSight(Vector3 place, Vector3 way)
    {
        const float OverGround = 1.2f;
        if (way.Length() >= Beside) return false;
        return !Physics.BoxCast(place + Vector3.UnitY * OverGround, front, way, out _, Turn.Look(way), way.Length(), walls,
            TriggerQuery.Ignore);
    }

    /// <summary>The place is in the picture, and not below a panel.</summary>
    internal static bool Shows(Camera camera, Vector3 place)
    {
        Vector3 seen = camera.WorldToView(place);
        return seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 } && !KrUIHUDController.Covers(new Vector2(seen.X, seen.Y) * Display.Size);
    }

    private void Point(Vector3 ahead, float metres, Vector3 forward)
    {
        float heading = MathF.Atan2(forward.X, forward.Z), direction = MathF.Atan2(ahead.X, ahead.Z);
        Direction = float.RadiansToDegrees(direction - heading);
        arrow.LocalRotation = Turn.Euler(0, 0, -Direction);
        int told = (int)MathF.Round(metres);
        if (told > Step) told = (int)MathF.Round(metres / Step) * Step;
        if (told == shownMetres) return;
        shownMetres = told;
        distance.Content = KrText.hud_wayLeft.Translate(told);
    }
}
