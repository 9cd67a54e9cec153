namespace Kr.Mission;

/// <summary>Base of what a mission is made of.</summary>
public abstract partial class KrMissionStructureObject : KrBehaviour
{
    public KrMission Mission { get; set; } = null!;

    public KrSubmission Submission { get; set; } = null!;

    public virtual string UID { get; set; } = "";

    /// <summary>Seconds played in this object.</summary>
    public float PlayedTime { get; set; }
}
