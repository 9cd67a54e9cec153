namespace Kr.VisualFx;

public partial class KrVisualFxSystem
{
    private static bool AreBirdsActive { get; set; }
}
