using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

// Steps that are done with concrete.
internal static partial class Steps
{
    private const float MINUTES_OF_A_LOAD = 5, POURED = 0.7f;

    /// <summary>Fill forms with concrete, out of a chute, a pump or a crane's bucket.</summary>
    /// <param name="isPaid">The player buys the concrete. Otherwise a machine comes full.</param>
    /// <param name="middle">What the slab's places are measured from; the site's middle where there is a site.</param>
    /// <param name="hole">The uid of the drilling task whose hole the concrete fills, if any.</param>
    /// <param name="byBucket">A crane lifts it up, out of a mixer: nobody is asked for a pump.</param>
    public static Step Pour(Slab slab, float minutes = MINUTES_OF_A_LOAD, bool isPaid = true, Vector3 middle = default, string hole = "",
        bool byBucket = false) =>
        Step.Of<KrConditionConcrete>("Pour", minutes, condition =>
        {
            condition.concreteTemplate = new Template("Forms", slab.Build);
            condition.offset = new(0, slab.Floor + Slab.ABOVE_GROUND, 0);
            condition.targetState = POURED;
            condition.connectedDrillingConditionID = hole;
            if (middle != default) condition.Transform.Position = middle;
            if (!byBucket) return;
            condition.metaData.useCustomFunctionCategories = true;
            condition.metaData.requiredFunctionCategories =
            [
                new(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank1, 0),
                new(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, slab.Floor),
            ];
        }, isPaid ? Materials.Of(GroundType.CONCRETE, slab.Volume) : null);
}
