namespace Kr.Mission;

/// <summary>One mission while it is played.</summary>
public partial class KrMission : KrBehaviour
{
    public readonly List<KrSubmission> submissions = [];
    public KrMissionMetaData metaData = new();

    public KrConstructionSite? site;

    /// <summary>Where the player sets up a tower crane for the mission, if it needs one.</summary>
    public KrCraneArea? craneArea;

    public KrMissionState State { get; protected set; } = KrMissionState.Inactive;

    /// <summary>Seconds played in all steps.</summary>
    public float PlayedTime => submissions.Sum(static submission => submission.PlayedTime);
}
