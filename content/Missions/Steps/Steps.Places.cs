using System.Numerics;
using Kr.Mission;

namespace Kr.Content.Missions;

// Steps that are done by driving somewhere on the site.
internal static partial class Steps
{
    /// <summary>Drive to a marked stand on the site.</summary>
    /// <param name="place">Its middle, to the right and away from the street.</param>
    /// <param name="width">Metres along the street, and away from it.</param>
    public static Step Park(Vector2 place, float width, float depth, float minutes = MINUTES_OF_A_DRIVE) =>
        Step.Of<KrConditionMachineTrigger>("Park", minutes, condition =>
        {
            condition.areaType = KrMissionAreaType.Area;
            condition.showPosts = false;
            condition.markerPoints = Patch.Box(0, place, width, depth).Marks;
        });
}
