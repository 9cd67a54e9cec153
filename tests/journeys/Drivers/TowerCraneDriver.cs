using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Lifts with a tower crane, whose trolley runs on its jib.</summary>
public sealed class TowerCraneDriver(KrMachine machine, Action step) : CraneDriver(machine, step, "Tower")
{
    /// <summary>The keys let go within one metre; a trolley needs a fiftieth of that.</summary>
    private const float Fine = 50;

    protected override void Reach(float metres, float seconds) =>
        Move(seconds, new Control(KeyCode.W, KeyCode.S, () => (metres - Middle.ToLocalPoint(Rope.Position).Z) * Fine));
}
