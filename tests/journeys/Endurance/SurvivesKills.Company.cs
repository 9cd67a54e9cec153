/*
 * Makes a company whose saves carry their number twice, as the money of the profile and as the
 * centimetre digit of one texel in some cells, so that files of neighbouring saves don't pass as
 * one. PrepareCompany founds a company or takes up an old one, starts a mission, hangs up a load
 * and makes the first save. SaveUntilKilled is the endless loop of the game that gets killed. Save
 * writes the number and CheckCompany reads it back from the same texels, so the two must change
 * together.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Journeys;

// The company that is saved. Its money and a texel of each of some cells tell the number of the save.
public sealed partial class SurvivesKills
{
    private const string Mission = "EVOIII_Gatekeeper_125x125_01";

    private const KrMachine.MachineID Crane = KrMachine.MachineID.BR_S10_TowerCrane;

    private const int FirstNumber = 1000;

    private const int DugCells = 6;

    /// <summary>Of the texel that is dug, from both edges of its cell.</summary>
    private const int DugTexel = 64;

    private static int Money => KrProfileManager.ActiveProfile.PlayerMoney;

    private void PrepareCompany()
    {
        AwaitCompanies();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        bool isNew = KrProfileManager.ActiveProfile.newProfile;
        if (isNew) FoundCompany(level: 20, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        if (isNew) KrMachineManager.Instance.BuyAllMachinesDebug(KrEVOStage.EVO1);
        Pass(2);
        if (!KrMissionManager.IsMissionActive) Check(KrMissionManager.StartMission(Mission), "a mission begins");
        Until(static () => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun", LoadingTime);
        DismissWindows();
        HangUpALoad();
        Save(FirstNumber);
        CheckCompany();
        // The names are kept because the files are read later, when the game is shut down and has
        // no cells to ask.
        dugFiles = [.. Cells().Select(static cell => KrTerrain.GetFileName(cell.terrainIndex.x, cell.terrainIndex.y))];
    }

    private void HangUpALoad()
    {
        Vector3 place = KrMachineManager.CurrentMachine!.MainTransform!.ToWorldPoint(new Vector3(0, 0.3f, 30));
        if (!KrMachineManager.Instance.GetMachine(Crane)) Spawn(Crane, place);
        KrMachine crane = SitIn(Crane);
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        string uid = KrCargoManager.Instance.InstantiateCargoObject("Pallet_Bricks_01", hook.Transform.Position - new Vector3(0, 3, 0),
            Quaternion.Identity);
        KrCargoObject? bricks = null;
        // The object may come some steps after its UID, and the hook needs the object itself.
        Until(() => bricks = KrCargoManager.Instance.GetCargoByUID(uid)!.obj, "the bricks are there");
        hook.SetTriggeredCargo(bricks!);
        hook.Connect(bricks);
        Pass(2);
    }

    /// <summary>Says what was loaded, and then the number of each save as soon as it is done.</summary>
    private void SaveUntilKilled()
    {
        TakeTheSeat();
        CheckCompany();
        Console.WriteLine($"{KilledGame.Loaded}{Money}");
        while (true)
        {
            Save(Money + 1);
            // Told only after Save has returned, so a kill in between leaves a save that is one
            // ahead of the last number told.
            Console.WriteLine($"{KilledGame.Saved}{Money}");
            Step();
        }
    }

    private static void Save(int number)
    {
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(number - Money);
        foreach (KrTerrain cell in Cells())
        {
            // Cuts the height to whole decimetres and puts the number's last digit into the
            // centimetres: 9.87 m in save 1003 becomes 9.8 + 0.03 = 9.83 m.
            float height = MathF.Floor(cell.GetHeightAtIndex(DugTexel, DugTexel) * 10) / 10 + number % 10 / 100f;
            cell.SetHeightAtTextureIndex(DugTexel, DugTexel, height, cell.Groundtype, ignoreMinHeights: true);
        }
        Check(KrSerializableObjectManager.SerializeProfile(), "the company is saved");
    }

    /// <summary>
    /// Sorted by id, so that a game started later picks the same cells.
    /// </summary>
    private static IEnumerable<KrTerrain> Cells() =>
        KrTerrainManager.terrainGridIds.Order().Take(DugCells).Select(static id => KrTerrainManager.terrainGrid[id]!.TopTerrain);

    private static void CheckCompany()
    {
        foreach (KrTerrain cell in Cells())
        {
            int centimetres = (int)MathF.Round(cell.GetHeightAtIndex(DugTexel, DugTexel) * 100);
            // A remainder keeps the sign in C#: -1.27 m of save 1003 is -127, which gives -7 and
            // only then 3.
            int digit = (centimetres % 10 + 10) % 10;
            Check(digit == Money % 10, $"{cell.Object.Name} is of save …{digit}, the profile of save {Money}");
        }
        Check(Cells().Count() == DugCells, $"the site has {DugCells} cells, not {Cells().Count()}");
        Check(KrMissionManager.IsMissionActive, "the mission runs");
        KrMachine? crane = KrMachineManager.Instance.GetMachine(Crane);
        Check(crane, "the crane stands");
        KrHookComponent hook = crane!.GetInChildren<KrHookComponent>()!;
        Check(hook.HasConnectedCargo && hook.ConnectedCargo, "the load hangs on its hook");
    }
}
