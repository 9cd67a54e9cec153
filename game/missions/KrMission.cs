namespace Kr.Mission;

/// <summary>One mission while it is played.</summary>
public partial class KrMission : KrBehaviour
{
    public readonly List<KrSubmission> submissions = [];
    public KrMissionMetaData metaData = new();

    /// <summary>Seconds played in all steps.</summary>
    public float PlayedTime => submissions.Sum(static submission => submission.PlayedTime);
}
