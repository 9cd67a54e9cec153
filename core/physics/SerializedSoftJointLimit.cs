/*
 * Wraps one JointLimit, which the three properties read and change directly, and converts in both
 * directions.
 */
namespace Kr;

/// <summary>The limit of a joint as a template keeps it.</summary>
[Unused]
public sealed class SerializedSoftJointLimit
{
    private JointLimit struc;

    public SerializedSoftJointLimit() { }

    public SerializedSoftJointLimit(JointLimit limit) => struc = limit;

    public float limit { get => struc.Limit; set => struc.Limit = value; }

    public float bounciness { get => struc.Bounciness; set => struc.Bounciness = value; }

    public float contactDistance { get => struc.ContactDistance; set => struc.ContactDistance = value; }

    /// <summary>
    /// Works without a cast wherever a JointLimit is wanted, but throws when the wrapper is null.
    /// </summary>
    public static implicit operator JointLimit(SerializedSoftJointLimit kept) => kept.struc;

    public static explicit operator SerializedSoftJointLimit(JointLimit limit) => new(limit);
}
