using Kr.Mission;

namespace Kr.Content.Missions;

// Steps that are done by driving somewhere on the site.
internal static partial class Steps
{
    /// <summary>Drive to a marked stand on the site.</summary>
    /// <param name="place">Its middle, to the right and away from the street.</param>
    /// <param name="width">Metres along the street, and away from it.</param>
    /// <param name="heading">In degrees, 0 away from the street, if it matters how the machine stands.</param>
    /// <param name="crane">Only a crane of this rank counts, not whatever happens to stand there.</param>
    public static Step Park(Vector2 place, float width, float depth, float minutes = MINUTES_OF_A_DRIVE,
        float? heading = null, KrMachineCategoryRank? crane = null) =>
        Step.Of<KrConditionMachineTrigger>("Park", minutes, condition =>
        {
            condition.areaType = KrMissionAreaType.Area;
            condition.showPosts = false;
            condition.markerPoints = Patch.Box(0, place, width, depth).Marks;
            if (heading is { } way) condition.fulfillPosition = new(new(place.X, 0, place.Y), Turn.Euler(0, way, 0));
            if (crane is not { } rank) return;
            condition.selectionType = KrMissionMachineSelection.MachineCategory;
            condition.category = KrMachineCategory.Hook;
            condition.rank = rank;
        });
}
