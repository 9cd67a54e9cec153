/*
 * Plays a whole working day on the field with machines that already stand in the game, and
 * balances all earth after digging, tipping, spreading and rolling. Each stage works on what the
 * one before left: Dig fills the bed, LeaveAndComeBack saves and reloads it, Tip empties it, and
 * Spread and Roll treat the heap. They share the current machine, the truck's bed and the volume
 * read at the start. CheckBook compares that volume with the ground, bed, buckets and blades.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Journeys;

/// <summary>
/// In the yard's field, by keyboard: the excavator digs a pit and fills the dump truck. The player leaves the game and comes back. The
/// truck drives off and tips out a heap, the dozer spreads it, the compactor rolls it flat. The book of all earth is right after each step.
/// </summary>
public sealed class WorksASite : Journey
{
    private const double Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    private KrMachine machine = null!;
    /// <summary>
    /// Belongs to the loaded scene, so FindBed has to fetch it again after the game is reloaded.
    /// </summary>
    private KrBulkCargoComponent bed = null!;

    /// <summary>Cubic metres in the field when nobody had worked there.</summary>
    private double before;

    /// <summary>
    /// Read through the active profile at each use, so it also holds after the slot is chosen anew.
    /// </summary>
    private static KrProfile.PlayerStats Statistics => KrProfileManager.ActiveProfile.Data.PlayerStats;

    protected override void Play()
    {
        TakeTheSeat();
        // Must be read before any machine digs, as each later balance is measured against it.
        before = Earth();
        Take(KrMachine.MachineID.Velk_A40_ArticulatedTruck, new(22.4f, 0, 10.2f));
        FindBed();
        Dig();
        LeaveAndComeBack();
        Tip();
        Spread();
        Roll();
    }

    private void Dig()
    {
        Take(KrMachine.MachineID.Ostrin_E49_Excavator, new(13.5f, 0, 10));
        // Tab brings the excavator into its working state; the driver is used only after that
        // state is reached.
        Tap(KeyCode.Tab);
        Until(() => machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        KrDiggingComponent bucket = machine.GetInChildren<KrDiggingComponent>()!;
        var driver = new ExcavatorDriver(machine, Step);
        for (int bite = 0; bed.FillState < 0.99f; bite++)
        {
            // Keeps the loop from running on for ever: bites 0 to 15 may be taken, and a bed not
            // full by then fails the journey.
            Check(bite < 16, $"the bed is full after 16 buckets, not {bed.FillState:0.00}");
            bool isShown = bite == 7;
            // The side runs through -12, 0 and 12, so that neighbouring bites do not fall into the
            // same furrow. Bite 7, the one shown, gives 7 % 3 - 1 = 0, the middle.
            Fill(driver, bucket, side: (bite % 3 - 1) * 12, isShown);
            driver.Swing(88);
            driver.Reach(8.3f, 6, -15, 2.4f);
            if (isShown) Show("2 loads", new(2, 7.5f, 10), new(7, 2, 1));
            driver.Reach(8.3f, 6, -15, 1.6f);
            // Once the bed is full the bucket may keep a rest; the balance counts it there.
            Until(() => bucket.FillState == 0 || bed.FillState > 0.99f, "the bucket is empty");
        }
        Show("3 pit", new(-7, 4.5f, 14), new(0, -1, 7));
        CheckBook();
    }

    private void Fill(ExcavatorDriver driver, KrDiggingComponent bucket, float side, bool isShown)
    {
        // Swinging comes first, because the bucket's position then tells the direction in which
        // the ground is measured.
        driver.Swing(side);
        Vector3 middle = machine.MainTransform!.Position, way = (bucket.Transform.Position - middle) with { Y = 0 };
        // Height of the ground 7 m out, relative to the field. It sinks with the pit and takes the
        // bucket along: at 1 m deep the cut starts at 0.5 instead of 1.5.
        float ground = KrTerrainManager.GetTerrainHeightAtPosition(middle + Vector3.Normalize(way) * 7) - field.Y;
        driver.Reach(8.3f, 1.5f + ground, -85);
        driver.Reach(6.4f, 0.95f + ground, -110);
        if (isShown) Show("1 digs", new(7, 3.5f, 8), new(0, -0.5f, 7));
        driver.Reach(5.8f, 1.3f + ground, -165, 3);
        // Does not follow the ground, so the bucket comes up to the same height however deep the
        // pit is.
        driver.Reach(8, 5.9f, -148);
    }

    private void LeaveAndComeBack()
    {
        // Copied before the game is left, to be compared with what the save brings back.
        List<float[]> heights = Heights();
        double load = bed.CurrentFillAmount;
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        FindBed();
        CheckNear((float)load, (float)bed.CurrentFillAmount, 0.1f, "the load after coming back");
        // Pairs cells and then texels by position and keeps the largest difference. Heights of
        // 20.004 and 20.012 differ by 0.008 and pass. Zip stops at the shorter list, so a missing
        // cell would not show here.
        float worst = heights.Zip(Heights(), static (then, now) => then.Zip(now, static (a, b) => MathF.Abs(a - b)).Max()).Max();
        CheckNear(0, worst, 0.011f, "the greatest change of the ground in metres");
        CheckNear((float)load * Worth, Statistics.DiggedVolumen, 3, "cubic metres dug, by the statistics");
    }

    private void Tip()
    {
        // No place is given: the truck stays where it came back, with its load.
        Take(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        double load = bed.CurrentFillAmount;
        Press(KeyCode.W);
        Until(() => machine.GetPosition().Z > field.Z + 17, "the truck drives off", 20);
        Release(KeyCode.W);
        Hold(KeyCode.S, 1);
        Until(() => machine.AbsCurrentSpeed < 0.05f, "the truck stands", 15);
        Press(KeyCode.UpArrow);
        Until(() => bed.LockFlow || !bed.InUse, "the heap reaches the bed", 30);
        Show("4 tips", new(9, 3.5f, -8), new(0, 2, -3.5f));
        Release(KeyCode.UpArrow);
        Press(KeyCode.W);
        Until(() => bed.FillState < 0.01f, "the bed is empty", 40);
        CheckNear((float)load * Worth, Statistics.TransportedVolumen, 1.5f, "cubic metres carried, by the statistics");
        // W is still down from the emptying. The truck has to clear the lane, as the dozer later
        // drives up to 36 m along it.
        Until(() => machine.GetPosition().Z > field.Z + 48, "the truck makes room", 20);
        Release(KeyCode.W);
        Show("5 heap", new(10, 4, -16), new(0, 1.2f, -9));
        CheckBook();
    }

    private void Spread()
    {
        Take(KrMachine.MachineID.Ostrin_Z80_Dozer, new(22.4f, 0, 5));
        Hold(KeyCode.DownArrow, 1.5f);
        Press(KeyCode.W);
        Pass(12);
        Show("6 spreads", new(-8, 4.5f, 11), new(0, 0.8f, 2));
        // W stays pressed from before the picture until the dozer has passed the heap.
        Until(() => machine.GetPosition().Z > field.Z + 36, "the dozer is through", 60);
        Release(KeyCode.W);
        CheckBook();
    }

    private void Roll()
    {
        Take(KrMachine.MachineID.Quist_C11_Compactor, new(22.4f, 0, 5));
        machine.GetInChildren<KrRollingComponent>()!.ToggleRolling();
        Hold(KeyCode.W, 7);
        Show("7 rolls", new(-6, 4, -8), new(0, 0, 4));
        CheckBook();
    }

    /// <summary>
    /// Switches to a machine that is already in the game instead of spawning one. With a place it
    /// is set there, 0.1 m above the given height; without one it stays where it stands. Returns
    /// only once the engine runs.
    /// </summary>
    private void Take(KrMachine.MachineID id, Vector3? place = null)
    {
        machine = KrMachineManager.Instance.GetMachine(id)!;
        KrMachineManager.Instance.SwitchMachineInstant(machine);
        if (place is { } at)
            machine.SetObject(field + at + new Vector3(0, 0.1f, 0), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        Until(() => machine.IsStarted, "the engine runs");
        Pass(0.5f);
    }

    private void FindBed() =>
        bed = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.Velk_A40_ArticulatedTruck)!.GetInChildren<KrBulkCargoComponent>()!;

    private void Show(string name, Vector3 eye, Vector3 target)
    {
        Transform main = machine.MainTransform!;
        Camera.Main!.Transform.Position = main.ToWorldPoint(eye);
        Camera.Main.Transform.LookAt(main.ToWorldPoint(target));
        // The HUD is hidden just for the picture and turned on again afterwards.
        KrUIManager.ShowHUD(false);
        Picture(name);
        KrUIManager.ShowHUD(true);
    }

    /// <summary>Cubic metres that one of the bed's stands for, by the company's skills.</summary>
    private static float Worth => KrSkillSystem.SkillProperties.GetEarthCapacityFactor();

    /// <summary>What was dug and is neither carried nor laid.</summary>
    private double Lost => before - Earth() - bed.CurrentFillAmount * Worth
        - Scenes.FindAll<KrDiggingComponent>()
            .Sum(static bucket => bucket.CurrentFillAmount) - Scenes.FindAll<KrFlattenComponent>().Sum(static blade => blade.Carried);

    /// <summary>
    /// A positive figure is earth missing, a negative one is earth made. With 1000 before, 985 in
    /// the ground and 12 in the bed at a Worth of 1.25, the result is 0.
    /// </summary>
    private void CheckBook()
    {
        double lost = Lost;
        Console.WriteLine($"{machine.data.machineID}: {lost:0.000} m³ lost");
        CheckNear(0, (float)lost, 0.2f, "cubic metres lost of twenty");
    }

    /// <summary>
    /// Sorted by id, so that two lists of heights taken at different times line up cell by cell.
    /// </summary>
    private static IEnumerable<KrTerrain> Cells =>
        KrTerrainManager.terrainGridIds.Order().Select(static id => KrTerrainManager.terrainGrid[id]!);

    private static List<float[]> Heights() => [.. Cells.Select(static cell => cell.TopTerrain.GetHeightData())];

    /// <summary>
    /// Volume under the top surface, so only differences between two readings matter. The cast
    /// keeps each cell's sum in double; a sum of floats would be rounded to float and blur small
    /// losses.
    /// </summary>
    private static double Earth() => Heights().Sum(static cell => cell.Sum(static height => (double)height)) * Texel;
}
