using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Takes the pictures behind a talk: a building site and the training ground, each by day and by night. What matters stands in the upper
/// half, over the card with the talk.
/// </summary>
public sealed class TakesTalkPlaces : Journey, IKeepsPictures
{
    private const float Morning = 0.42f, Night = 0.9f;

    private const string Site = "site", Course = "course";

    public override IEnumerable<string> Cases => [Site, Course];

    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (1280, 720);

    protected override bool IsInOpenWorld => true;

    public KeptPicture PlaceOf(string picture) => new($"content/Pictures/UI/Locations/{picture}.webp", Width: 1280, Quality: 80);

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        PictureSettings.Apply(QualityOr(PictureLevel.Showcase));
        KrQualitySettings.StreetLamps = true;
        KrCargoManager.hookIndicatorMeshClear = null;
        KrLocationManager.Instance.GetLocation("TutorialArea")!.Discover(showNotification: false); // or the game films it now
        if (Case == Site)
            Show("EVO1_Start_001", 1, KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_DAY,
                KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_NIGHT);
        else
            Show("EVO1_Tutorial_001", -1, KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_DAY,
                KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_NIGHT);
    }

    /// <param name="way">1 looks away from the street, -1 towards it.</param>
    private void Show(string site, int way, string byDay, string byNight)
    {
        Parcel parcel = Layout.Shared[site];
        KrMachine excavator = Put(KrMachine.MachineID.Kobbin_E05_CompactExcavator, -4, 1, 150);
        SitIn(excavator.data.machineID);
        KrConstructionSite ground = KrConstructionSiteManager.GetSite(site, includeLockedSites: true)!;
        ground.SetState(KrConstructionSiteState.Construction, overrideUnlockedCheck: false, isRestore: false);
        Until(() => ground.terrainsLoaded, "the ground can be dug", LoadingTime);
        Put(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, 3.5f, 6, 125);
        Put(KrMachine.MachineID.Kobbin_E05_CompactExcavator, -4, 1, 150);
        Pass(2);
        bool isHeld = KrCameraManager.Instance.SetCameraAction(_ =>
        {
            Transform view = Camera.Main!.Transform;
            view.Position = Place(8.5f, -9.5f, 2.3f);
            view.LookAt(Place(-1, 3, -1));
        }, hideUI: true, unscaledDeltaTime: false, isCinematic: false);
        Check(isHeld, "the camera is free");
        Take(byDay, Morning);
        excavator.LightsWrapper!.ToggleHeadLights();
        Take(byNight, Night);
        KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);

        Vector3 Place(float right, float deep, float above) => parcel.FromMiddle(right * way, deep * way, above);

        KrMachine Put(KrMachine.MachineID id, float right, float deep, float heading)
        {
            Vector3 place = Place(right, deep, 0.1f);
            KrMachine? known = KrMachineManager.Instance.GetMachine(id);
            KrMachine machine = known ? known : Spawn(id, place);
            Quaternion turn = Turn.Euler(0, parcel.Turn + heading + (way < 0 ? 180 : 0), 0);
            machine.SetObject(place, turn, SetObjectParams.None, ResetObjectType.SetPosition);
            return machine;
        }
    }

    private void Take(string path, float hour)
    {
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        Pass(1.5f);
        PictureWithoutDisplay(Path.GetFileName(path));
    }
}
