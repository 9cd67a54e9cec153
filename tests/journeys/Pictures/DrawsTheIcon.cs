namespace Journeys;

/// <summary>Draws the program's icon into out/, in a file for each system.</summary>
public sealed class DrawsTheIcon : Journey, IKeepsPictures
{
    public override bool IsLong => true;

    protected override bool IsSeen => false;

    public KeptPicture PlaceOf(string picture) => new($"desktop/icon/{picture}", Width: 128, Quality: 100);

    protected override void Begin() { }

    protected override void Play()
    {
        SaveFile("Groundwork.png", AppIcon.Png(128));
        SaveFile("Groundwork.ico", IconFiles.ForWindows());
        SaveFile("Groundwork.icns", IconFiles.ForMac());
    }
}
