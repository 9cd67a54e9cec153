using System.Collections;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>
/// Sand falls out of a machine's bucket for a while, for the picture only. The actions behind this one don't wait for it.
/// </summary>
public sealed class KrActionPour : KrMissionAction
{
    /// <summary>Metres from the ground to the top of the heap on which it falls.</summary>
    private const float HEAP = 1;

    public KrMachine.MachineID machineID;
    public float seconds;

    /// <summary>It belongs to a film, and goes with it.</summary>
    public override bool ExecuteOnSkipOverride => false;

    public override bool ExecuteOnFulfilledOnInitBehaviourOverride => true;

    public override IEnumerator DoAction()
    {
        KrMachine? machine = KrMachineManager.Instance.GetMachine(machineID);
        KrUnloadComponent? mouth = machine ? machine.GetInChildren<KrUnloadComponent>(includeInactive: true) : null;
        if (mouth && mouth.particleFx) StartRoutine(Pour(machine!, mouth, mouth.particleFx!));
        yield break;
    }

    private IEnumerator Pour(KrMachine machine, KrUnloadComponent mouth, KrSoilUnloadParticleComponent sand)
    {
        for (double end = Clock.Now + seconds; Clock.Now < end && machine; ) // it is asked for anew in every frame
        {
            Vector3 heap = mouth.Transform.Position with { Y = machine.GetPosition().Y + HEAP };
            sand.Play(GroundType.SAND_CARGO);
            sand.DoDust(GroundType.SAND_CARGO);
            sand.SetHitPosition(heap);
            sand.SetDustPosition(heap + Vector3.UnitY);
            sand.DoGroundDust(GroundType.SAND_CARGO);
            yield return null;
        }
        if (machine) sand.Stop();
    }
}
