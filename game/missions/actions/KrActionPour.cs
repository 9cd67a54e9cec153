using System.Collections;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>
/// A machine tips its bucket, and sand falls out of it for a while, for the picture only. The actions behind this one don't wait for it.
/// </summary>
public sealed class KrActionPour : KrMissionAction
{
    /// <summary>Metres from the ground to the top of the heap on which it falls.</summary>
    private const float Heap = 1;

    public KrMachine.MachineID machineID;
    public float seconds;

    /// <summary>Seconds until it tips.</summary>
    public float after;

    /// <summary>The number of its bucket, and where that stands on its way before and afterwards: 0 and 1 are the ends.</summary>
    public int bucketID = -1;
    public float full, tipped;

    private const float Tips = 0.5f; // seconds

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
        yield return Wait.Seconds(after);
        if (machine && machine.GetMachineComponent((uint)bucketID) is KrMovementComponent bucket) StartRoutine(Tip(machine, bucket));
        for (double end = Clock.Now + seconds; Clock.Now < end && machine; ) // it is asked for anew in every frame
        {
            Vector3 heap = mouth.Transform.Position with { Y = machine.GetPosition().Y + Heap };
            sand.Play(GroundType.SAND_CARGO);
            sand.DoDust(GroundType.SAND_CARGO);
            sand.SetHitPosition(heap);
            sand.SetDustPosition(heap + Vector3.UnitY);
            sand.DoGroundDust(GroundType.SAND_CARGO);
            yield return null;
        }
        if (machine) sand.Stop();
    }

    private IEnumerator Tip(KrMachine machine, KrMovementComponent bucket)
    {
        KrMachineBatchComponent? picture = machine.IsActive ? null : machine.GetInChildren<KrMachineBatchComponent>();
        if (picture) picture.UnBatchVehicle();
        for (double begun = Clock.Now; Clock.Now < begun + Tips && machine; )
        {
            bucket.SetState(float.Lerp(full, tipped, (float)(Clock.Now - begun) / Tips), updateChildren: true);
            yield return null;
        }
        if (!machine) yield break;
        bucket.SetState(tipped, updateChildren: true);
        if (picture) picture.BatchVehicle();
    }
}
