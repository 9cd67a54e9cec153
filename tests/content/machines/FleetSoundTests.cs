using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Sound;

namespace Content.Tests;

public sealed class FleetSoundTests : FleetFixture
{
    /// <summary>A part that tells what it does, while nobody makes it heard, has been forgotten.</summary>
    [Fact]
    public void Every_working_part_of_every_machine_and_tool_is_heard()
    {
        IEnumerable<string> templates = AllMachines.Definitions.Select(static machine => $"KrVehicles/{machine.Id}")
            .Concat(["Tools/TrenchBucket", "Tools/HookBlock"]);
        string[] silent =
        [
            .. from template in templates
            from part in Resources.Create(template)!.GetAllInChildren<KrMachineComponent>(includeInactive: true)
            where part.GetType().GetField("soundData")?.GetValue(part) is KrComponentSoundDataHodler { sounds.Count: 0 }
            select $"{template}: {part.GetType().Name} on {part.Object.Name}",
        ];
        Assert.Empty(silent);
    }
}
