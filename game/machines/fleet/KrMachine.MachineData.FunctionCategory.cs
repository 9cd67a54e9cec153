using Kr.Localization;

namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    public partial class MachineData
    {
        /// <summary>A job that a machine can do, and how well.</summary>
        public struct FunctionCategory(KrMachineCategory category, KrMachineCategoryRank rank, float workingHeight)
        {
            public KrMachineCategory category = category;
            public KrMachineCategoryRank rank = rank;

            /// <summary>Metres.</summary>
            public float workingHeight = workingHeight;

            /// <summary>This is the requirement, the argument what a machine offers.</summary>
            public readonly bool CanBeDoneWith(FunctionCategory testCategory) => throw new NotImplementedException();

            public readonly KrText GetCategoryLocaKey() => GetCategoryLocaKey(category);

            public static KrText GetCategoryLocaKey(KrMachineCategory category) => throw new NotImplementedException();

            public readonly override string ToString() => $"{category} | {rank} | {workingHeight}";
        }
    }
}
