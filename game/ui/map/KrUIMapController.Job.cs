using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

// Whoever opens the map far from where the job goes on wants to go there: the map begins with that place and its menu.
public sealed partial class KrUIMapController
{
    /// <summary>Metres from which on the place of the job is shown instead of the surroundings.</summary>
    private const float FarFromJob = 150;

    /// <summary>
    /// Metres of ground across and along the picture for each metre of the view's height, without its edges and the filters.
    /// </summary>
    private const float SeenAcross = 1.05f, SeenAlong = 0.7f;

    /// <summary>The same across the whole picture, in its middle.</summary>
    private const float WholeWidth = 2.05f;

    /// <summary>How long the view may take to come to rest, in seconds.</summary>
    private const float MostSecondsToOpen = 5;

    /// <summary>Pixels by which a pin moves from one picture to the next that already stands as good as still.</summary>
    private const float Rests = 2;

    /// <summary>Its menu opens as soon as the pin stands still in the picture: one that still moved would be missed by a click.</summary>
    private KrUIMapItemHolder? placeOfJob;
    private Vector2 pinOfJob;
    private double openJobUntil;

    /// <summary>Shows the place where the job goes on together with the machine, if the picture is large enough for both.</summary>
    private void LookAtJob()
    {
        placeOfJob = null;
        if (KrMachineManager.CurrentMachine is not { } driven || FindPlaceOfJob() is not { } place) return;
        Vector3 way = (driven.GetPosition() - place.WorldPosition) with { Y = 0 };
        if (way.Length() < FarFromJob) return;
        placeOfJob = place;
        openJobUntil = Clock.UnscaledNow + MostSecondsToOpen;
        KrCameraManager.MapCamConfiguration view = KrCameraManager.Instance.mapCamConfiguration;
        float lowest = float.Lerp(view.zoomMin, view.zoomMax, showAllEVOsZoomThreshold);
        float height = Math.Clamp(MathF.Max(MathF.Abs(way.X) / SeenAcross, MathF.Abs(way.Z) / SeenAlong), lowest, view.zoomMax);
        Vector3 most = new Vector3(SeenAcross, 0, SeenAlong) * (height / 2);
        float besideFilters = FilterCorner.X / rectMap.Local.Width * WholeWidth * height / 2;
        Vector3 middle = place.WorldPosition + Vector3.Clamp(way / 2, -most, most) + Vector3.UnitX * besideFilters;
        KrCameraManager.Instance.MapCamShow(middle, height);
    }

    /// <summary>The site, or the place to which the player is led meanwhile. Null without a mission.</summary>
    private KrUIMapItemHolder? FindPlaceOfJob()
    {
        if (!KrMissionManager.IsMissionActive) return null;
        KrUIMapItemHolder? site = mapItemHolders.Find(static holder => holder is { itemType: KrUIMapItemHolder.MapItemType.SITE });
        KrUIMinimap minimap = KrUIHUDController.Instance!.minimap!;
        if (!minimap.LeadsPlayer || KrMissionManager.CurrentMission!.location is { } own && own.ContainsPosition(minimap.Goal)) return site;
        return mapItemHolders.Find(holder => holder.LinkedObject is KrLocation { VisibleOnMap: true } place
            && place.ContainsPosition(minimap.Goal)) ?? site;
    }

    private void OpenPlaceOfJob()
    {
        if (placeOfJob is not { } place) return;
        bool isTooLate = contextMenuEnabled || Clock.UnscaledNow > openJobUntil;
        bool isStill = Vector2.Distance(pinOfJob, place.TargetPosition) < Rests;
        pinOfJob = place.TargetPosition;
        bool isReady = isStill && place.visualItem && place.blockDirection == KrUIMapItemHolder.Direction.FREE;
        if (!isTooLate && !isReady) return;
        placeOfJob = null;
        if (!isTooLate) OnEnableContextMenu(true, place.visualItem, place.LinkedObject);
    }
}
