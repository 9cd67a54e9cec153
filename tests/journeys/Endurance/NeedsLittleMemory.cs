using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A machine is carried through all three stages of the world, with a look into the menus at each yard. The whole process stays small, even
/// though the processor draws and keeps in it what would be on the graphics card.
/// </summary>
public sealed class NeedsLittleMemory : Journey
{
    private const double MostMemory = 1500, Megabyte = 1 << 20;

    /// <summary>Game frames for each that is drawn: all would take hours.</summary>
    private const int FramesPerPicture = 60;

    /// <summary>Metres a second: fast enough to be through soon, slow enough for the world to keep up.</summary>
    private const float Pace = 60;

    private static readonly string[] yards = ["HomebaseEVO1", "HomebaseEVO2", "HomebaseEVO3", "HomebaseEVO1"];

    private static readonly KrUIScreen.ScreenType[] pages =
    [
        KrUIScreen.ScreenType.CompanySelection, KrUIScreen.ScreenType.MissionSelection, KrUIScreen.ScreenType.Motorpool,
        KrUIScreen.ScreenType.Warehouse, KrUIScreen.ScreenType.BankSelection, KrUIScreen.ScreenType.ProfileSettings,
    ];

    private int frame;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        FoundCompany(level: 20, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        PictureSettings.Apply(QualityOr(PictureLevel.Draft));
        KrMachineManager.Instance.BuyAllMachinesDebug(KrEVOStage.EVO1);
        KrLocationManager.Instance.SetEvoStageBarriers(KrEVOStage.EVO3, updateProfile: true);
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values) location.Discover(false); // each would brake
        DismissWindows();
        KrMachine machine = KrMachineManager.CurrentMachine!;
        machine.ActivateFreezeState(true);
        for (int i = 1; i < yards.Length; i++)
        {
            Layout layout = Layout.Shared;
            Carry(machine, [.. layout.Network.Route(layout[yards[i - 1]].At(0, 5), layout[yards[i]].At(0, 8))]);
            Measure($"on the way to {yards[i]}");
            LookIntoMenus();
            Measure($"with the menus at {yards[i]}");
        }
    }

    private void Carry(KrMachine machine, List<Vector3> route)
    {
        const int Ahead = 3; // places of the route to which the machine looks
        int last = route.Count - Ahead - 1;
        for (float along = 0; along < last; along += Pace * FrameLength / RoadDriver.Spacing)
        {
            int index = (int)along;
            Vector3 here = Vector3.Lerp(route[index], route[index + 1], along - index), way = route[index + Ahead] - route[index];
            if (way.LengthSquared() > 0.01f) machine.MainTransform!.SetPose(here + new Vector3(0, 0.3f, 0), Turn.Look(way));
            Go(frames: 1);
        }
    }

    private void LookIntoMenus()
    {
        foreach (KrUIScreen.ScreenType page in pages)
        {
            DismissWindows(calm: 1);
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
            Go(frames: 2 * FramesPerPicture);
            if (KrUIManager.ActiveMenu) KrUIManager.ActiveMenu!.CloseMenu(enableHUD: true);
            Go(FramesPerPicture);
        }
    }

    private void Go(int frames)
    {
        for (; frames > 0; frames--)
        {
            Step();
            if (++frame % FramesPerPicture != 0) continue;
            Window.Draw();
            Window.Show();
        }
    }

    private static void Measure(string when)
    {
        double process = Environment.WorkingSet / Megabyte;
        Console.WriteLine($"{when}: {process:0} MB in all, {GC.GetTotalMemory(forceFullCollection: false) / Megabyte:0} MB managed, "
            + $"{PictureStatistics.UploadedBytes / Megabyte:0} MB of meshes and textures");
        Check(process < MostMemory, $"the process needs {process:0} MB {when}, less than {MostMemory}");
    }
}
