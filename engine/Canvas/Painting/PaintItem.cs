namespace Kr.Engine;

/// <summary>What the painter knows of one graphic.</summary>
internal sealed class PaintItem(Graphic graphic)
{
    public Graphic Graphic { get; } = graphic;

    public void Mark() { }

    public void Leave() { }
}
