using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Lessons;

/// <summary>Boom, arm and bucket, one after the other, and then all of them at once: somebody has buried a traffic cone.</summary>
internal sealed class ThreeJoints : Lesson
{
    private static readonly Vector2 middle = new(0, 3);

    /// <summary>A few buckets of the smallest digger.</summary>
    private static readonly Patch hole = Patch.Box(height: -0.35f, middle, width: 1.8f, depth: 1.8f);

    private const string Cone = "Buried cone";

    /// <summary>Beginners take their time, and it would get dark.</summary>
    private const float MORNING = 0.4f;

    public override string Id => "Tutorial_75x50_Excavator_01";

    protected override IEnumerable<MachineDefinition> Machines =>
        Family(static machine => machine is TrackedExcavator or WheelExcavator or Backhoe);

    /// <summary>It has fallen over.</summary>
    public override (string Name, Action<Form> Build)[] Props =>
        [(Cone, static f => f.At((0, 0.1, 0), () => PlainModels.All["Cone"](f), roll: 70))];

    public override Step[][] Parts =>
    [
        [
            Happens([Hour(MORNING, stands: true, KrMissionObjectLifespan.MissionEnd), .. Tidy(),
                Put(Id, Cone, areSolid: false, (new(middle.X, hole.Height - 0.02f, middle.Y), 20)),
                Lend(middle, 0, BeforeTheHole), Hedda(KrText.ThreeJoints_begin, KrText.ThreeJoints_cone)]),
            Mode(KrText.Hint_wakeArm),
            Move(static machine => ArmOf(machine).Boom, 0.85f, 1, KrText.ThreeJoints_boom),
            Move(static machine => ArmOf(machine).Stick, 0.5f, 1, KrText.ThreeJoints_arm),
            Move(static machine => ArmOf(machine).Bucket, 0.5f, 1, KrText.ThreeJoints_bucket),
            Dig(hole, minutes: 2.5f, done: 0.6f).Opens(ArmCoach.Digging(middle)),
            Tip().Opens(ArmCoach.Emptying(middle)),
            Happens(Hedda(KrText.ThreeJoints_done)),
        ],
    ];

    private static Digger ArmOf(MachineDefinition machine) => machine is Backhoe ? Digger.Backhoe : Digger.Excavator;

    /// <summary>As far from the hole as its arm likes to dig, with the arm towards it.</summary>
    private static KrPoint BeforeTheHole(KrMachine machine, KrPoint pose)
    {
        MachineDefinition kind = AllMachines.Definitions.First(kind => kind.Id == machine.data.machineID);
        float away = kind switch
        {
            CompactExcavator => 3.3f,
            WheelExcavator or Backhoe => 5.4f,
            _ => 6.3f,
        };
        return new(pose.position - new Vector3(0, 0, away), kind is Backhoe ? Turn.Euler(0, 180, 0) : pose.rotation);
    }
}
