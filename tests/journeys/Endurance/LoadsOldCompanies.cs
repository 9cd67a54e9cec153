/*
 * Puts a stored company in place of the one in the first slot, loads it and compares what it owns
 * with a stored list. Each case has a .zip with the files of the slot and a .txt with the lines of
 * Belongings. The same method writes the list and checks it, so a change to its wording, order or
 * number of lines makes the stored lists fail. Save creates both files from a running game, and
 * Play then loads them like any other.
 */
using System.Globalization;
using System.IO.Compression;
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// Companies that an older version of the game has saved still have what they had. They lie in the folder OldCompanies, each with a list of
/// its belongings. Never make these anew: add a case, and "./journeys --keep LoadsOldCompanies/CASE" saves it.
/// </summary>
public sealed class LoadsOldCompanies : Journey
{
    /// <summary>Metres, cubic metres or pieces by which a figure may differ.</summary>
    private const float Tolerance = 0.2f;

    private const int Earned = 23_456;

    private const KrMachine.MachineID Tractor = KrMachine.MachineID.DROVIK_VX_Tractor_D8,
        Trailer = KrMachine.MachineID.KR_SemiTrailer_Flatbed,
        Truck = KrMachine.MachineID.Velk_A40_ArticulatedTruck;

    /// <summary>
    /// The key is the case and also the name of its two files. The actions get the journey passed
    /// in, since a static table has no instance to call.
    /// </summary>
    private static readonly Dictionary<string, Action<LoadsOldCompanies>> made = new()
    {
        ["Fresh"] = static _ => { },
        ["Loaded"] = static journey => journey.LoadATrailer(),
        ["Digging"] = static journey => journey.DigInAMission(),
    };

    public override IEnumerable<string> Cases => made.Keys;

    protected override bool IsSeen => false;

    /// <summary>
    /// Play deletes this folder whole, and that throws if it doesn't exist; hence the wait for the
    /// companies before.
    /// </summary>
    private static string Slot => Path.Combine(Folders.Persistent, "Profiles", "01");

    /// <summary>
    /// Has no extension: the callers add .zip or .txt.
    /// </summary>
    private string Saved => Path.Combine(Harness.Root, "tests/journeys/Endurance/OldCompanies", Case);

    protected override void Play()
    {
        AwaitCompanies();
        // Here the case's files are overwritten first, so the check below compares the company
        // with a list made moments ago.
        if (Harness.KeepsPictures) Save();
        // Extracting throws when a file is already there, and files left from the other company
        // would mix with the stored ones.
        Directory.Delete(Slot, recursive: true);
        ZipFile.ExtractToDirectory(Saved + ".zip", Slot);
        // The files were exchanged beneath a running game, which has to start anew to read them.
        StartAgain();
        TakeTheSeat();
        // Save waits just as long before it takes its list, so both show the company after the
        // same time.
        Pass(1);
        string[] found = [.. Belongings()];
        string[] expected = File.ReadAllLines(Saved + ".txt");
        // The lengths are compared too, because Zip stops at the shorter list and would pass over
        // a machine missing at the end.
        Check(found.Length == expected.Length && found.Zip(expected, IsSame).All(static same => same),
            $"the company has what it had:\n{string.Join('\n', found)}\nand not\n{string.Join('\n', expected)}");
    }

    private void Save()
    {
        TakeTheSeat();
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(Earned); // else one that isn't read at all would look the same
        made[Case](this);
        Pass(1);
        // The list is taken while the company is still open; leaving it then saves the state that
        // goes into the zip.
        File.WriteAllLines(Saved + ".txt", Belongings());
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(static () => !KrAdministration.GameStarted, "the game is left");
        AwaitCompanies();
        // Only the files directly in the slot are kept, not its subfolders.
        foreach (string copies in Directory.GetDirectories(Slot)) Directory.Delete(copies, recursive: true);
        // Creating a zip throws if the file exists, while deleting one that doesn't exist does no
        // harm.
        File.Delete(Saved + ".zip");
        // Without the base folder the entries lie at the root of the zip, so extracting into the
        // slot puts them where they were.
        ZipFile.CreateFromDirectory(Slot, Saved + ".zip", CompressionLevel.SmallestSize, includeBaseDirectory: false);
    }

    private void LoadATrailer()
    {
        Vector3 place = Yard.Middle + new Vector3(34, 0.05f, -43.3f);
        // Stands 60 m aside at first, since its real place depends on where the tractor's coupling
        // is.
        Spawn(Trailer, place + new Vector3(0, 0, 60), heading: 90);
        Spawn(Tractor, place, heading: 90);
        KrMachine tractor = SitIn(Tractor), trailer = KrMachineManager.Instance.GetMachine(Trailer)!;
        KrMachineCouplingActive plate = tractor.GetInChildren<KrMachineCouplingActive>()!;
        // Takes X and Z from the plate but the height from the ground place, then goes 0.4 m back
        // along X. A plate at (10, 1.2, 5) puts the trailer at (9.6, 0.05, 5) if the place has a
        // height of 0.05. Its heading of 90 is that of the tractor.
        trailer.SetObject(plate.Transform.Position with { Y = place.Y } - new Vector3(0.4f, 0, 0), Turn.Euler(0, 90, 0),
            SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset, ResetObjectType.ResetDrive);
        Pass(1.5f);
        // This toggles, so it must be called once, while the two are still apart.
        plate.ToggleMachineConnection();
        Check(plate.IsConnected, "the trailer hangs on its tractor");
        for (int i = 0; i < 4; i++) trailer.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Goods.Bricks)!);
        Pass(1);
        trailer.CargoArea!.FixateCargosToggle();
        // The truck isn't spawned here: the company must own it already. Half a load gives the
        // list a bulk amount to compare.
        KrMachineManager.Instance.GetMachine(Truck)!.GetInChildren<KrBulkCargoComponent>()!.FillState = 0.5f;
    }

    private void DigInAMission()
    {
        Check(KrMissionManager.StartMission("Test_Yard_01"), "the mission is accepted");
        // Being accepted isn't enough: the ground can be dug only when the mission is active and
        // its loading is over.
        Until(static () => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun");
        Pass(3);
        SitIn(Truck);
        Pass(1);
        KrTerrain cell = KrTerrainManager.terrainGrid[KrTerrainManager.terrainGridIds.First()]!;
        // Covers 40 by 40 points, 1600 in all, each with a height delta of -0.6.
        for (int x = 40; x < 80; x++)
            for (int y = 40; y < 80; y++) cell.TopTerrain.SetHeightDeltaAtTextureIndex(x, y, -0.6f, GroundType.SOIL, true);
        cell.SaveHeightData(saveAsBackup: true);
    }

    /// <summary>
    /// Reads the running game line by line, so the seat must be taken before. The mission line
    /// exists only during a mission, and without it the list is shorter.
    /// </summary>
    private static IEnumerable<string> Belongings()
    {
        yield return Line($"money {KrProfileManager.ActiveProfile.PlayerMoney}");
        yield return Line($"ground {SiteField.Volume:0.00}");
        KrMission? mission = KrMissionManager.CurrentMission;
        if (mission) yield return Line($"mission {mission.metaData.missionID} {mission.CurrentSubmissionIndex} {mission.Progress:0.00}");
        // Sorted, because lists are compared line by line and the order of the collection mustn't
        // matter.
        foreach (KrMachine.MachineData data in KrMachineManager.Instance.ActiveMachineData.OrderBy(static data => data.machineID))
        {
            if (data.machineInstance is not { } machine || !machine) continue;
            Vector3 place = machine.GetPosition();
            KrBulkCargoComponent? bed = machine.GetInChildren<KrBulkCargoComponent>();
            string pulled = machine.HasConnectedPassiveCoupling ? machine.ConnectedPassiveMachine!.data.machineID.ToString() : "nothing";
            // Three calls, because joining interpolated strings first would give a plain string,
            // which Line can't take. Numbers stand between spaces so that IsSame can split them
            // off.
            yield return Line($"{data.machineID} at {place.X:0.00} {place.Z:0.00} pulls {pulled}")
                + Line($" carries {(bed ? bed.CurrentFillAmount : 0):0.00} m³")
                + Line($" and {(machine.CargoArea ? machine.CargoArea.cargoObjects.Count : 0)} pieces");
        }
    }

    /// <summary>
    /// Writes a decimal point whatever the computer's language, as IsNear expects when it parses.
    /// </summary>
    private static string Line(FormattableString text) => FormattableString.Invariant(text);

    private static bool IsSame(string found, string expected)
    {
        string[] words = found.Split(' '), others = expected.Split(' ');
        return words.Length == others.Length && words.Zip(others, IsNear).All(static same => same);
    }

    /// <summary>
    /// Words that aren't numbers must be equal, such as names of machines. Of numbers, 12.31 and
    /// 12.45 pass with a difference of 0.14, 12.31 and 12.55 don't, and neither do 3 and 4 pieces.
    /// </summary>
    private static bool IsNear(string word, string other) => word == other
        || float.TryParse(word, CultureInfo.InvariantCulture, out float a)
            && float.TryParse(other, CultureInfo.InvariantCulture, out float b) && MathF.Abs(a - b) < Tolerance;
}
