namespace Journeys;

/// <summary>The first ways of every company, by the arrow alone: from the yard to the dealer, and from there to the school.</summary>
public sealed class FollowsTheArrow : ArrowJourney
{
    protected override void Play()
    {
        GetReady();
        Follow("HomebaseEVO1", World["VehicleTraderEVO1"]);
        Follow("VehicleTraderEVO1", World["TutorialArea"]);
        CheckAll();
    }
}
