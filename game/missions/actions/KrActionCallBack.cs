using System.Collections;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>
/// Puts the machines that the crew has sent away back inside the fence, each as near to its old place as the ground is free and even. Where
/// there is no room, a machine stays in the street.
/// </summary>
public sealed class KrActionCallBack : KrMissionAction
{
    /// <summary>Metres between the places that are looked at, and from a machine to the fence.</summary>
    private const float STEP = 2.5f, TO_FENCE = 1.5f;

    /// <summary>Metres to either side and behind the gate that stay free.</summary>
    private const float HALF_GATE = 4, BEHIND_GATE = 9;

    /// <summary>Metres by which the ground below a machine may rise or fall.</summary>
    private const float EVEN = 0.25f;

    public override IEnumerator DoAction()
    {
        foreach (var (machine, place) in Mission.SentAway)
        {
            if (!machine || machine.IsInTransportMode) continue;
            KrPoint room = FindRoom(machine, place);
            if (room.IsNull()) continue;
            machine.SetObject(room.position, room.rotation, SetObjectParams.ResetStore, ResetObjectType.SetPosition);
            yield return null; // the next one must find it there
        }
        Mission.SentAway.Clear();
    }

    private KrPoint FindRoom(KrMachine machine, KrPoint old)
    {
        if (Mission.site is not { } site || !site) return default;
        KrBounds box = machine.GetMachineTriggerBounds(combineWithCoupledMachine: true, backToTheWall: false);
        Quaternion outwards = site.Transform.Rotation * Turn.Euler(0, 180, 0);
        return PlacesOn(site).OrderBy(place => KrUtil.Distance2dSqr(place, old.position)).Prepend(old.position)
            .SelectMany(place => new KrPoint[] { new(place, old.rotation), new(place, outwards) })
            .FirstOrDefault(pose => IsRoom(site, pose, box));
    }

    private static IEnumerable<Vector3> PlacesOn(KrConstructionSite site)
    {
        for (float x = -site.xLength / 2f; x <= site.xLength / 2f; x += STEP)
            for (float z = -site.zLength / 2f; z <= site.zLength / 2f; z += STEP) yield return site.Transform.ToWorldPoint(new(x, 0, z));
    }

    private static bool IsRoom(KrConstructionSite site, KrPoint pose, KrBounds box)
    {
        for (int x = -1; x <= 1; x++)
            for (int z = -1; z <= 1; z++)
            {
                Vector3 corner = new Vector3(x * box.size.X, 0, z * box.size.Z) / 2;
                if (!IsFree(site, pose.position + Vector3.Transform(corner, pose.rotation))) return false;
            }
        return !KrPositionManager.Instance.CheckAllObjectsInArea(pose.position, pose.rotation, box.size, Vector3.Zero,
            KrPositionManager.SweepTestParams.BlockTestAreaIfFree);
    }

    private static bool IsFree(KrConstructionSite site, Vector3 place)
    {
        Vector3 local = site.Transform.ToLocalPoint(place);
        float toFront = local.Z + site.zLength / 2f;
        bool isInside = MathF.Abs(local.X) < site.xLength / 2f - TO_FENCE && toFront > TO_FENCE && local.Z < site.zLength / 2f - TO_FENCE;
        bool isInGate = MathF.Abs(local.X) < HALF_GATE && toFront < BEHIND_GATE;
        return isInside && !isInGate && MathF.Abs(KrTerrainManager.GetTerrainHeightAtPosition(place) - site.Transform.Position.Y) < EVEN;
    }
}
