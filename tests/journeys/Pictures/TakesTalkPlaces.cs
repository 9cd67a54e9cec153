using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Takes the pictures behind a talk: a building site and the training ground, each by day and by night. They are out of focus and without
/// machines. Only trees are behind the site's fence, so that it could be any of the player's, in town or in the country. What matters
/// stands in the upper half, over the card with the talk.
/// </summary>
public sealed class TakesTalkPlaces : ResultViews, IKeepsPictures
{
    private const float Morning = 0.4f, Night = 0.85f;

    private const string Site = "site", Course = "course";

    public override IEnumerable<string> Cases => [Site, Course];

    public override (int Width, int Height) WindowSize => (1280, 720);

    public KeptPicture PlaceOf(string picture) =>
        new($"content/Pictures/UI/Locations/{picture}.webp", Width: 1280, Quality: 80) { Blur = 3.2f };

    protected override void Play()
    {
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        LoadWorld();
        KrQualitySettings.StreetLamps = true;
        if (Case == Site)
            Show("EVO1_Land_002", new(-9.6f, 1.9f, -9.5f), new(7, 0.3f, 3.5f), KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_DAY,
                KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_NIGHT);
        else
            Show("EVO1_Tutorial_001", new(-8.5f, 2.3f, 9.5f), new(-1.7f, 0.6f, -4.7f), KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_DAY,
                KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_NIGHT);
    }

    private void Show(string id, Vector3 eye, Vector3 target, string byDay, string byNight)
    {
        Parcel parcel = Layout.Shared[id];
        LoadRound(parcel.FromMiddle(0));
        KrConstructionSite site = KrConstructionSiteManager.GetSite(id, includeLockedSites: true)!;
        site.SetState(KrConstructionSiteState.Construction, overrideUnlockedCheck: false, isRestore: false);
        Until(() => site.terrainsLoaded, "the ground can be dug");
        LoadRound(parcel.FromMiddle(0));
        Camera.Main!.FieldOfView = 38.6f;
        Camera.Main.Transform.Position = PlaceOn(parcel, eye);
        Camera.Main.Transform.LookAt(PlaceOn(parcel, target));
        Take(byDay, Morning);
        Take(byNight, Night);
    }

    private void Take(string path, float hour)
    {
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step(); // the grass grows
        Picture(Path.GetFileName(path));
    }
}
