using System.Numerics;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

// Work on the surface of the ground, as missions ask for it.
public abstract partial class MissionJourney
{
    private const int MostLanes = 60;

    /// <summary>With these every company begins.</summary>
    protected static string[] FirstFour { get; } =
        ["EVOI_GameStart_25x25_01", "EVOI_GameStart_25x25_02", "EVOI_GameStart_25x25_03", "EVOI_GameStart_25x25_04"];

    /// <summary>Rolls the marked ground with the machine in which the player sits.</summary>
    protected void RollAll()
    {
        FieldDriver driver = Field<KrConditionCompacting>();
        ChooseByKeys(KrText.toggleCompacting);
        Finish<KrConditionCompacting>(driver.Work(1.7f, static () => !Task<KrConditionCompacting>(), MostLanes, Report<KrConditionCompacting>));
    }

    /// <summary>Tears the marked ground up.</summary>
    protected void RipAll()
    {
        FieldDriver driver = Field<KrConditionRipping>();
        ChooseByKeys(KrText.toggleRipper);
        Pass(3);
        Finish<KrConditionRipping>(driver.Work(1.5f, static () => !Task<KrConditionRipping>(), MostLanes, Report<KrConditionRipping>));
        ChooseByKeys(KrText.toggleRipper);
        Pass(3);
    }

    /// <summary>Pushes earth until the ground has the shape that is wanted.</summary>
    protected void PushAll<T>() where T : KrConditionTerrainBase
    {
        FieldDriver driver = Field<T>();
        Finish<T>(driver.Push(static () => !Task<T>(), MostLanes / 2));
    }

    private FieldDriver Field<T>() where T : KrConditionTerrainBase
    {
        Until(static () => Task<T>(), $"{typeof(T).Name} has begun", 30);
        return new(KrMachineManager.CurrentMachine!, Step, Task<T>()!);
    }

    private static void Report<T>(int lane) where T : KrConditionTerrainBase =>
        Console.WriteLine($"lane {lane}: {typeof(T).Name} {Task<T>()!.Progress:0.00}, {Clock.Now:0} s");

    private static void Finish<T>(bool isDone) where T : KrConditionTerrainBase =>
        Check(isDone, $"the ground is done, not only {(isDone ? 1 : Task<T>()!.Progress):0.00} of it");

    /// <summary>Backs a full truck in from the street and tips its load where the mission wants it.</summary>
    protected void BringLoad(string site)
    {
        Parcel parcel = Layout.Shared[site];
        Drive(static () => false, 300, parcel.At(0, -6.5f));
        var tipper = new TipperDriver(KrMachineManager.CurrentMachine!, Step);
        float street = Degrees(-parcel.Inwards);
        tipper.TurnTo(street);
        KrConditionUnloadBulk task = Task<KrConditionUnloadBulk>()!;
        Vector3 middle = task.markerPoints.Aggregate(Vector3.Add) / task.markerPoints.Count;
        Check(tipper.Tip(task.Transform.ToWorldPoint(middle), street), "the load is tipped");
        Until(() => !Task<KrConditionUnloadBulk>(), $"there is enough of it, not only {task.Progress:0.00}", 20);
    }

    /// <summary>Straight ahead to the street.</summary>
    protected void LeaveTheSite()
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Vector3 ahead = machine.MainTransform!.Forward;
        new YardDriver(machine, Step).Go(machine.GetPosition() + ahead * 14, Degrees(ahead.OnMap()), speed: 9, seconds: 25);
    }

    /// <summary>Puts a machine that the prepared company owns on a site: so far to the right, and in from the street.</summary>
    protected static void Place(KrMachine.MachineID machine, string site, float right, float deep, float turn)
    {
        Parcel parcel = Layout.Shared[site];
        Spawn(machine, parcel.At(right, deep).At(parcel.Level + 0.1f), parcel.Turn + turn);
    }
}
