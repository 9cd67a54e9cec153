using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Traffic;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Takes the pictures of the missions' cards: what each leaves behind, on a site where it may be built. Run it for a new mission, as in
/// "ONLY=EVOI_Landscape_25x25_01 ./journeys --keep TakesMissionPictures/EVO1".
/// </summary>
public sealed class TakesMissionPictures : ResultViews, IKeepsPictures
{
    /// <summary>What is shown of missions that leave nothing behind: a place in the world that they are about.</summary>
    private static readonly Dictionary<string, string> places = new()
    {
        ["EVOI_GameStart_25x25_03"] = "BuildingMerchantEVO1",
        ["Expansion_EVOII"] = "HomebaseEVO2",
        [CarriesAMachine] = "GravelPlantEVO1",
        ["Expansion_EVOIII"] = "HomebaseEVO3",
    };

    /// <summary>The machine that is carried upriver.</summary>
    private const string CarriesAMachine = "EVOII_Special_Transport_01";

    /// <summary>
    /// Cars on roads that are open again, each by its metres along the road and beside its middle, for no traffic runs while pictures are
    /// taken.
    /// </summary>
    private static readonly Dictionary<string, (Car Car, Finish Paint, double Along, double Aside)[]> traffic = new()
    {
        ["EVOII_Roadworks_Campaign_50x25_03"] = [(Car.Saloon, Paints.CarRed, 1.4, -1.6), (Car.Van, Paints.CarWhite, 17, 1.6)],
        ["EVOI_Gatekeeper_50x50_01"] = [(Car.Estate, Paints.CarRed, -6, 1.8), (Car.Hatchback, Paints.CarBlue, 15, -1.8)],
        ["EVOII_Gatekeeper_50x25_02"] = [(Car.Estate, Paints.CarRed, 3, -1.8)],
    };

    public override IEnumerable<string> Cases => Stages;

    /// <summary>As far as signs are read.</summary>
    protected override int Reach => 5;

    public override (int Width, int Height) WindowSize => (1120, 500);

    public KeptPicture PlaceOf(string picture) => new($"content/Pictures/UI/Missions/{picture}.webp", Width: 800, Quality: 82);

    protected override void Play()
    {
        PictureSettings.Apply(PictureLevel.High);
        LoadWorld();
        KrQualitySettings.StreetLamps = KrQualitySettings.WorldParticles = true;
        foreach (KrMissionMetaData mission in Wanted([.. places.Keys, .. WithResult])) Take(mission);
    }

    private void Take(KrMissionMetaData mission)
    {
        string id = mission.missionID;
        if (!HasView(id)) Console.WriteLine($"{id} is seen from far away: give it a row in \"shots\" of ResultViews.cs");
        KrConstructionSite? site = places.TryGetValue(id, out string? place)
            ? null : FindSite(KrMissionManager.LoadMissionMetaData(id)!);
        Parcel parcel = Layout.Shared[place ?? site!.siteID];
        LoadRound(parcel.At(0, 0).At(parcel.Level));
        float usual = KrVisualFxSystem.Instance.CurrentDaytime;
        if (HourOf(id) is { } hour) KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        for (int i = 0; i < 3; i++) Step();
        (Vector3 eye, Vector3 target) = ViewOf(id, parcel);
        Camera.Main!.FieldOfView = FieldOf(id);
        Camera.Main.Transform.Position = eye;
        Camera.Main.Transform.LookAt(target);
        Vector3 between = Vector3.Lerp(eye, parcel.FromMiddle(0), 0.5f);
        LoadRound(between);
        if (site) Finish(site!, id);
        LoadRound(between);
        KrMachine? carried = id == CarriesAMachine ? PutBesideTheSandPit(parcel) : null;
        if (traffic.TryGetValue(id, out var cars)) Drive(cars, parcel);
        for (int i = 0; i < (carried ? 200 : 60); i++, Thread.Sleep(4)) // the grass grows, and a heap
        {
            Step();
            if (carried) Pour(carried!);
        }
        ShowSteam(eye);
        Picture(id);
        KrVisualFxSystem.Instance.SetDaytime(usual, instant: true);
        if (carried) carried!.Object.Destroy(); // it would stand in the next picture
    }

    /// <summary>Shows the smoke, steam and fountains near the eye, which the game does only for the camera behind a player.</summary>
    private static void ShowSteam(Vector3 eye)
    {
        const float Range = 110;
        foreach (Particles effect in Scenes.FindAll<Particles>(includeInactive: true))
        {
            if (effect.Object.ActiveSelf || Vector3.Distance(effect.Transform.Position, eye) > Range) continue;
            effect.Object.SetActive(true);
            effect.PlaySettled();
        }
    }

    /// <summary>The excavator that was carried, with its bucket over the children's heap.</summary>
    private static KrMachine PutBesideTheSandPit(Parcel parcel)
    {
        const float Tipped = 0.9f;
        Vector3 heap = parcel.FromMiddle(-33.6f, -47.7f), place = parcel.FromMiddle(-43, -43, 0.1f), way = heap - place;
        KrMachine machine = Spawn(KrMachine.MachineID.BR_E56_Excavator, place, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)));
        foreach (var (name, state) in new[] { ("Boom", 0.7f), ("Stick", 0.9f), ("Bucket", Tipped) })
            machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name).SetState(state, updateChildren: true);
        KrDiggingComponent bucket = machine.GetInChildren<KrDiggingComponent>()!;
        bucket.ContainedMaterial = GroundType.SAND_CARGO;
        bucket.FillState = 1;
        return machine;
    }

    /// <summary>Keeps the sand falling, which is asked for anew in every frame.</summary>
    private static void Pour(KrMachine machine)
    {
        KrUnloadComponent mouth = machine.GetInChildren<KrUnloadComponent>()!;
        mouth.particleFx!.Play(GroundType.SAND_CARGO);
        mouth.particleFx.DoDust(GroundType.SAND_CARGO);
        Vector3 heap = mouth.Transform.Position with { Y = machine.GetPosition().Y + 1 };
        mouth.particleFx.SetHitPosition(heap);
        mouth.particleFx.SetDustPosition(heap + Vector3.UnitY);
        mouth.particleFx.DoGroundDust(GroundType.SAND_CARGO);
    }

    private static void Drive((Car Car, Finish Paint, double Along, double Aside)[] cars, Parcel parcel)
    {
        const double Surface = 0.07;
        const float TowardsStreet = 90;
        var shape = new Structure("Traffic", f =>
        {
            foreach (var (car, paint, along, aside) in cars)
                f.At((along, Surface, aside), () => car.Standing(f, paint), yaw: aside > 0 ? 0 : 180);
        });
        var row = new SceneObject("Traffic");
        row.Transform.SetPose(parcel.FromMiddle(0), Turn.Euler(0, parcel.Turn + TowardsStreet, 0));
        row.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = shape.Near;
            renderer.Material = KrPersistenceManager.Instance.RequestMaterial(KrMaterials.MasterAtlas_Big_VCols);
            renderer.Shadows = ShadowCasting.On;
            renderer.ReceivesShadows = true;
        });
    }
}
