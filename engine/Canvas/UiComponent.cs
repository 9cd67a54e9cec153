namespace Kr.Engine;

/// <summary>A component of an interface object, that is, of an object whose transform is a <see cref="UiRect"/>.</summary>
public abstract class UiComponent : Component
{
    public UiRect UiRect => (UiRect)Object.Transform;

    /// <summary>The rectangle has got another size.</summary>
    protected internal virtual void OnResized() { }
}

/// <summary>Short ways to interface objects.</summary>
public static class UiObjects
{
    extension(SceneObject thing)
    {
        /// <summary>The rectangle of an interface object.</summary>
        public UiRect UiRect => (UiRect)thing.Transform;

        /// <summary>Makes an interface object below this one.</summary>
        public SceneObject AddChild(string name) => UiRect.Create(name, thing);

        /// <summary>Makes an interface object with one component below this one.</summary>
        public T AddChild<T>(string name) where T : Component, new() => UiRect.Create(name, thing).Add<T>();
    }
}
