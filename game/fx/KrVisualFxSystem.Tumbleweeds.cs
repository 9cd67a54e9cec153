namespace Kr.VisualFx;

public partial class KrVisualFxSystem
{
    public Template? tumbleweedTemplate;

    private KrTumbleWeedSystem? tumbleweedSystem;

    private void InitTumbleweeds()
    {
        if (tumbleweedTemplate is not null) tumbleweedSystem = new KrTumbleWeedSystem(tumbleweedTemplate, Object);
    }
}
