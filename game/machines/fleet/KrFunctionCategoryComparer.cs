namespace Kr.MachineSystem;

/// <summary>The order in which the jobs of a mission are listed.</summary>
public sealed class KrFunctionCategoryComparer : IComparer<KrMachine.MachineData.FunctionCategory>
{
    public int Compare(KrMachine.MachineData.FunctionCategory x, KrMachine.MachineData.FunctionCategory y) =>
        (-(int)x.category, (int)x.rank, -x.workingHeight).CompareTo((-(int)y.category, (int)y.rank, -y.workingHeight));
}
