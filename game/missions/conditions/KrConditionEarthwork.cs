using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>Base of the tasks that are done with a machine which works the ground.</summary>
public abstract class KrConditionEarthwork : KrConditionTerrainBase
{
    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;

    protected abstract KrMachineCategory Tool { get; }

    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() => [new(Tool, rank, 0)];
}
