namespace Kr.Engine;

/// <summary>Holds the body exactly as it stands to the connected one.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Fill(JointSettings settings) { }
}
