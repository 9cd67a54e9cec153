namespace Kr.Content.Modelling;

/// <summary>Gives a loaded model back when its object is gone.</summary>
internal sealed class LoadedModel : Component
{
    public string Model { get; set; } = "";

    protected override void OnDestroy() => Models.Release(Model);
}
