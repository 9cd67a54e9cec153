using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

// Work on the surface of the ground, as missions ask for it.
public abstract partial class MissionJourney
{
    private const int MostLanes = 30;

    /// <summary>Rolls the marked ground with the machine in which the player sits.</summary>
    protected void RollAll()
    {
        const float Drum = 2;
        FieldDriver driver = Field<KrConditionCompacting>();
        Finish<KrConditionCompacting>(driver.Work(Drum, IsOver<KrConditionCompacting>, MostLanes, lane =>
        {
            Report<KrConditionCompacting>(lane);
            StartTheDrum();
        }, StartTheDrum));
    }

    /// <summary>It only shakes on ground that can be worked, and the lanes may begin before that.</summary>
    private void StartTheDrum()
    {
        KrRollingComponent drum = KrMachineManager.CurrentMachine!.GetInChildren<KrRollingComponent>()!;
        if (!drum.IsEnabled && drum.CanBeEnabled && Task<KrConditionCompacting>()) ChooseByKeys(KrText.toggleCompacting);
    }

    /// <summary>Tears the marked ground up.</summary>
    protected void RipAll()
    {
        const float Teeth = 1.8f;
        FieldDriver driver = Field<KrConditionRipping>();
        driver.RaiseBlade();
        Finish<KrConditionRipping>(driver.Work(Teeth, IsOver<KrConditionRipping>, MostLanes, lane =>
        {
            Report<KrConditionRipping>(lane);
            if (lane == 1) See("what is left to be ripped");
            SetRipper(isDown: true);
        }, () => SetRipper(isDown: false)));
    }

    /// <summary>Pushes earth until the ground has the shape that is wanted.</summary>
    protected void PushAll<T>() where T : KrConditionTerrainBase
    {
        SetRipper(isDown: false); // it would tear up what the blade has made
        Finish<T>(Field<T>().Push(IsOver<T>, MostLanes, Report<T>));
    }

    /// <summary>Beyond the site's edge it doesn't move, and stays as it was.</summary>
    private void SetRipper(bool isDown)
    {
        KrRipComponent? ripper = KrMachineManager.CurrentMachine!.GetInChildren<KrRipComponent>();
        if (!ripper || ripper.IsRipping == isDown) return;
        ChooseByKeys(KrText.toggleRipper);
        Pass(2.5f);
    }

    private FieldDriver Field<T>() where T : KrConditionTerrainBase
    {
        Until(static () => Task<T>(), $"{typeof(T).Name} has begun", 30);
        return new(KrMachineManager.CurrentMachine!, Step, Task<T>()!);
    }

    private static bool IsOver<T>() where T : KrConditionTerrainBase => !Task<T>();

    private static void Report<T>(int lane) where T : KrConditionTerrainBase =>
        Console.WriteLine($"lane {lane}: {typeof(T).Name} {ProgressOf<T>():0.00}, {Clock.Now:0} s");

    private static void Finish<T>(bool isDone) where T : KrConditionTerrainBase =>
        Check(isDone, $"the ground is done, not only {ProgressOf<T>():0.00} of it");

    protected static float ProgressOf<T>() where T : KrConditionTerrainBase => Task<T>() is var task && task ? task.Progress : 1;

    /// <summary>Backs a full truck in from the street and tips its load where the mission wants it.</summary>
    protected void BringLoad(string site)
    {
        const float Behind = 0.8f; // the truck drives forwards while the heap grows
        Parcel parcel = Layout.Shared[site];
        Drive(static () => false, 300, parcel.At(0, -6.5f));
        var tipper = new TipperDriver(KrMachineManager.CurrentMachine!, Step);
        float street = Degrees(-parcel.Inwards);
        tipper.TurnTo(street);
        KrConditionUnloadBulk task = Task<KrConditionUnloadBulk>()!;
        Check(tipper.Tip(task.Transform.ToWorldPoint(MiddleOf(task)) + (parcel.Inwards * Behind).At(0), street), "the load is tipped");
        Until(() => !Task<KrConditionUnloadBulk>(), $"there is enough of it, not only {task.Progress:0.00}", 20);
    }

    /// <summary>The middle of a marked area on the site.</summary>
    protected static Vector3 MiddleOf(KrConditionTerrainBase task) => task.markerPoints.Aggregate(Vector3.Add) / task.markerPoints.Count;

    /// <summary>Straight ahead to the street, between the fences.</summary>
    protected void LeaveTheSite(float metres = 14)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Vector3 ahead = machine.MainTransform!.Forward;
        new YardDriver(machine, Step).Go(machine.GetPosition() + ahead * metres, Degrees(ahead.OnMap()), speed: 9, seconds: 25);
    }

    /// <summary>
    /// In a company without this machine, it stands on a site: so far to the right, and in from the street. In a career it was bought.
    /// </summary>
    protected static void Own(KrMachine.MachineID machine, string site, float right, float deep, float turn)
    {
        if (KrMachineManager.Instance.GetMachine(machine)) return;
        Parcel parcel = Layout.Shared[site];
        Spawn(machine, parcel.At(right, deep).At(parcel.Level + 0.1f), parcel.Turn + turn);
    }
}
