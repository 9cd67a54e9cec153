/*
 * Describes one job by category, rank and working height, and the same struct serves as a
 * machine's offer and as a requirement. MachineData keeps the offers in functionCategories, and
 * HasFunctionCategory runs the requirement's CanBeDoneWith over that list, so a single entry has
 * to satisfy all three fields together. GetCategoryLocaKey turns the category into the text key
 * for the screen.
 */
using Kr.Localization;

namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    public partial class MachineData
    {
        /// <summary>A job that a machine can do, and how well.</summary>
        public struct FunctionCategory(KrMachineCategory category, KrMachineCategoryRank rank, float workingHeight)
        {
            /// <summary>
            /// Matched by equality, so a better rank never makes up for another category.
            /// KrFunctionCategoryComparer negates its number, which lists higher enum values first.
            /// </summary>
            public KrMachineCategory category = category;
            /// <summary>
            /// A minimum when this is a requirement. Hook at Rank1 and 10 m is met by Hook at Rank1
            /// and 12 m, but not by a higher rank that reaches only 8 m.
            /// </summary>
            public KrMachineCategoryRank rank = rank;

            /// <summary>Metres.</summary>
            public float workingHeight = workingHeight;

            /// <summary>This is the requirement, the argument what a machine offers.</summary>
            public readonly bool CanBeDoneWith(FunctionCategory testCategory) =>
                testCategory.category == category && testCategory.rank >= rank && testCategory.workingHeight >= workingHeight;

            /// <summary>
            /// Rank and height play no part here. A category without its own arm in the switch
            /// below yields KrText.Undefined instead of throwing.
            /// </summary>
            public readonly KrText GetCategoryLocaKey() => GetCategoryLocaKey(category);

            /// <summary>Undefined for none and for several at once.</summary>
            public static KrText GetCategoryLocaKey(KrMachineCategory category) => category switch
            {
                KrMachineCategory.Hook => KrText.KrMachineCategory_Hook,
                KrMachineCategory.TransportGoods => KrText.KrMachineCategory_TransportGoods,
                KrMachineCategory.Excavator => KrText.KrMachineCategory_Excavator,
                KrMachineCategory.Blade => KrText.KrMachineCategory_Blade,
                KrMachineCategory.FrontLoader => KrText.KrMachineCategory_FrontLoader,
                KrMachineCategory.Paving => KrText.KrMachineCategory_Paving,
                KrMachineCategory.TransportSoil => KrText.KrMachineCategory_TransportSoil,
                KrMachineCategory.TransportAsphalt => KrText.KrMachineCategory_TransportAsphalt,
                KrMachineCategory.TransportConcrete => KrText.KrMachineCategory_TransportConcrete,
                KrMachineCategory.CompactingSoil => KrText.KrMachineCategory_CompactingSoil,
                KrMachineCategory.CompactingAsphalt => KrText.KrMachineCategory_CompactingAsphalt,
                KrMachineCategory.PourConcrete => KrText.KrMachineCategory_PourConcrete,
                KrMachineCategory.Milling => KrText.KrMachineCategory_Milling,
                KrMachineCategory.Ripping => KrText.KrMachineCategory_Ripping,
                KrMachineCategory.Coupling => KrText.KrMachineCategory_Coupling,
                KrMachineCategory.TransportVehicle => KrText.KrMachineCategory_TransportVehicle,
                KrMachineCategory.ForkLift => KrText.KrMachineCategory_ForkLift,
                KrMachineCategory.RotaryDrill => KrText.RotaryDrill,
                _ => KrText.Undefined,
            };

            /// <summary>
            /// The height is formatted in the current culture, so 2.5 can read as 2,5.
            /// </summary>
            public readonly override string ToString() => $"{category} | {rank} | {workingHeight}";
        }
    }
}
