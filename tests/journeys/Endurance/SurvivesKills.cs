using System.Diagnostics;
using System.Globalization;
using System.IO.Compression;
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// A late company with a running mission, a load on a hook and dug ground is saved again and again, and the game is killed at any moment.
/// Each time it comes back with the last whole saved game. As loading takes so long, each game is also frozen at many moments before it is
/// killed: its files are then as a kill would leave them. KILLS=20 is a shorter one; COMPANY=folder takes the player's data from there.
/// </summary>
public sealed class SurvivesKills : Journey
{
    private const int UsualKills = 20, FreezesBeforeAKill = 10;

    private readonly Random chance = new(7);
    private int frozen, interrupted;
    private string[] dugFiles = [];

    private const string Mission = "EVOIII_Gatekeeper_125x125_01";

    private const KrMachine.MachineID Crane = KrMachine.MachineID.BR_S10_TowerCrane;

    private const int FirstNumber = 1000;

    private const int DugCells = 6;

    /// <summary>Of the texel that is dug, from both edges of its cell.</summary>
    private const int DugTexel = 64;

    public override bool IsLong => true;

    protected override bool IsSeen => false;

    protected override bool IsInOpenWorld => true;

    private static int Kills =>
        int.TryParse(Environment.GetEnvironmentVariable("KILLS"), CultureInfo.InvariantCulture, out int wanted) ? wanted : UsualKills;

    private static string Slot => KrProfileManager.GetProfilePath(KrProfileSlot.Slot01);

    /// <summary>A save has begun and isn't over.</summary>
    private static bool IsSaving => Directory.Exists(Slot + "next") && Directory.EnumerateFiles(Slot + "next").Any();

    protected override void Begin()
    {
        if (KilledGame.OwnFolder is { } folder) Folders.UseRoot(folder);
        else if (Environment.GetEnvironmentVariable("COMPANY") is { } kept) Copy(kept, Folders.Persistent);
        base.Begin();
    }

    protected override void Play()
    {
        if (KilledGame.OwnFolder is not null)
        {
            SaveUntilKilled();
            return;
        }
        PrepareCompany();
        App.ShutDown();
        int saved = FirstNumber;
        for (int kill = 1; kill <= Kills; kill++)
        {
            using var game = new KilledGame(Name, Path.GetDirectoryName(Folders.Persistent)!);
            int loaded = game.AwaitCompany();
            Check(loaded == saved || loaded == saved + 1, $"the company is that of save {saved} or the next, not {loaded}");
            for (int i = 0; i < FreezesBeforeAKill; i++) game.Freeze(chance, () => LookAtFrozen(game.LastSave));
            game.Kill(chance);
            saved = game.LastSave;
            if (IsSaving) interrupted++;
            Console.WriteLine($"killed {kill} times and frozen {frozen} times, {interrupted} of them in the middle of a save");
        }
        Check(interrupted > Kills * FreezesBeforeAKill / 4, "many of them hit a save");
    }

    /// <summary>Lets this process, which has no company of its own any more, read a copy of the files as a new game would.</summary>
    private void LookAtFrozen(int saved)
    {
        string own = Folders.Persistent, copy = own + ".frozen";
        frozen++;
        if (IsSaving) interrupted++;
        // Not by .NET, which respects that the frozen game holds the file that it writes.
        using (var copying = Process.Start("cp", ["-r", own, copy])) copying.WaitForExit();
        Folders.Persistent = copy;
        try
        {
            int money = KrSerializableObjectManager.LoadProfile(KrProfileSlot.Slot01).PlayerMoney;
            Check(!KrProfile.autoRestoreDone, "the saved game itself is read, and no backup");
            Check(money == saved || money == saved + 1, $"the frozen company is that of save {saved} or the next, not {money}");
            string? older = Array.Find(dugFiles, file => DigitIn(Slot + file) != money % 10);
            Check(older is null, $"{older} is of save {money} as the profile");
        }
        finally { Folders.Persistent = own; }
        Directory.Delete(copy, recursive: true);
    }

    /// <summary>What the dug texel of a cell says, in the centimetres of all its layers, of the save's number.</summary>
    private static int DigitIn(string file)
    {
        const int CellWidth = KrTerrainManager.SITE_TERRAIN_TEXTURE_SIZE, BytesOfATexel = 6;
        const int LayerSize = 1 + CellWidth * CellWidth * BytesOfATexel, Texel = 1 + (DugTexel + DugTexel * CellWidth) * BytesOfATexel;
        using var layers = new MemoryStream();
        using (var packed = new GZipStream(File.OpenRead(file), CompressionMode.Decompress)) packed.CopyTo(layers);
        byte[] bytes = layers.ToArray();
        int centimetres = 0;
        for (int at = Texel; at < bytes.Length; at += LayerSize) centimetres += bytes[at] * 255 + bytes[at + 1];
        return centimetres % 10;
    }

    // The company that is saved. Its money and a texel of each of some cells tell the number of the save.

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
            Console.WriteLine($"{KilledGame.Saved}{Money}");
            Step();
        }
    }

    private static void Save(int number)
    {
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(number - Money);
        foreach (KrTerrain cell in Cells())
        {
            float height = MathF.Floor(cell.GetHeightAtIndex(DugTexel, DugTexel) * 10) / 10 + number % 10 / 100f;
            cell.SetHeightAtTextureIndex(DugTexel, DugTexel, height, cell.Groundtype, ignoreMinHeights: true);
        }
        Check(KrSerializableObjectManager.SerializeProfile(), "the company is saved");
    }

    private static IEnumerable<KrTerrain> Cells() =>
        KrTerrainManager.terrainGridIds.Order().Take(DugCells).Select(static id => KrTerrainManager.terrainGrid[id]!.TopTerrain);

    private static void CheckCompany()
    {
        foreach (KrTerrain cell in Cells())
        {
            int centimetres = (int)MathF.Round(cell.GetHeightAtIndex(DugTexel, DugTexel) * 100);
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
