using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>An arrow below the instructions that turns to where the player is led, and tells how far it is.</summary>
public sealed class WaySign : UiComponent
{
    private const float Width = 200, Height = 130, Below = 320, Radius = 44, Rim = 4;

    /// <summary>Metres at which the sign over the place itself is plain to see, even if it hangs in the steel of a plant.</summary>
    private const float Arrived = 15;

    /// <summary>The cosine of the angle to the middle of the picture at which that sign is still in it.</summary>
    private const float InPicture = 0.82f;

    /// <summary>
    /// Metres from the place up to that sign, and the share of the picture's height above which the instructions lie before it.
    /// </summary>
    private const float SignHeight = 5, LowerEdgeOfHints = 0.7f;

    /// <summary>The way is told in steps of so many metres, and the last of them one by one.</summary>
    private const int Step = 10;

    private KrUIMinimap minimap = null!;
    private UiRect arrow = null!;
    private KrUIText distance = null!;
    private int shownMetres = -1;

    internal static WaySign Build(SceneObject hud, KrUIMinimap minimap)
    {
        Kit kit = Kit.Pinned(hud, "Way", new(0.5f, 1), Width, Height, down: Below);
        float middle = Width / 2;
        kit.Disc(middle, Radius, Radius, Palette.DarkGlass).IsPointerTarget = false;
        Image arrow = kit.Icon("map_arrow", middle, Radius, 2 * (Radius - Rim), Palette.Yellow);
        arrow.IsPointerTarget = false;
        KrUIText distance = kit.Label<KrUIText>(new(0, 2 * Radius, Width, Height - 2 * Radius), "", Lettering.SmallStrong, Palette.Text,
            TextAlign.Center);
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

    /// <summary>Once a frame.</summary>
    internal void Follow()
    {
        bool isShown = minimap.IsNavigationActive && KrAdministration.GameRunning && !KrAdministration.CinematicActive
            && KrMachineManager.CurrentMachine && KrMachineManager.CurrentMachine!.currentMachineState == KrMachineState.Drive;
        Vector3 way = isShown ? minimap.activeTarget.targetPosition - KrMachineManager.CurrentMachine!.GetPosition() : default;
        float metres = new Vector2(way.X, way.Z).Length();
        Camera? camera = KrCameraManager.CurrentCamera;
        isShown &= camera && (metres > Arrived || metres > 1 && (!IsAhead(way, camera!.Transform.Forward) || IsBehindHints(camera)));
        if (Object.ActiveSelf != isShown) Object.SetActive(isShown);
        if (isShown) Point(way, metres, camera!.Transform.Forward);
    }

    private bool IsBehindHints(Camera camera) =>
        camera.WorldToView(minimap.activeTarget.targetPosition + new Vector3(0, SignHeight, 0)).Y > LowerEdgeOfHints;

    private static bool IsAhead(Vector3 way, Vector3 forward) =>
        Vector2.Dot(Vector2.Normalize(new(way.X, way.Z)), Vector2.Normalize(new(forward.X, forward.Z))) > InPicture;

    private void Point(Vector3 way, float metres, Vector3 forward)
    {
        float heading = MathF.Atan2(forward.X, forward.Z), direction = MathF.Atan2(way.X, way.Z);
        arrow.LocalRotation = Turn.Euler(0, 0, float.RadiansToDegrees(heading - direction));
        int told = (int)MathF.Round(metres);
        if (told > Step) told = (int)MathF.Round(metres / Step) * Step;
        if (told == shownMetres) return;
        shownMetres = told;
        distance.Content = KrText.hud_wayLeft.Translate(told);
    }
}
