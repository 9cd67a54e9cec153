namespace Kr.MachineSystem;

/// <summary>Adds up the earth that a part moves: the statistics take whole cubic metres.</summary>
internal struct KrMovedVolume
{
    private double rest;

    /// <summary>Gives the cubic metres that have become whole.</summary>
    public int Add(double volume)
    {
        rest += volume;
        int whole = KrAdministration.GameStarted ? (int)rest : 0;
        rest -= whole;
        return whole;
    }
}
