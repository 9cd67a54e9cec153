namespace Kr.MachineSystem;

/// <summary>A belt of track shoes that can be moved round.</summary>
public interface IKrTread
{
    /// <summary>Metres by which it has run since it was made.</summary>
    float Travel { get; set; }
}
