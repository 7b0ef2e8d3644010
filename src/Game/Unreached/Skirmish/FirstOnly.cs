namespace Vellumbra.Unreached.Skirmish;

/// <summary>A component of which the first stays: any further one takes its object away with it.</summary>
public abstract class FirstOnly<T> : Component where T : FirstOnly<T>
{
    public static T? Instance => Engine.Current.Own<Place>().Taken;

    protected override void Created()
    {
        var place = Engine.Own<Place>();
        if (place.Taken == null)
        {
            place.Taken = (T)this;
        }
        else
        {
            Engine.Post(Object.Destroy);
        }
    }

    protected override void Destroyed()
    {
        var place = Engine.Own<Place>();
        if (place.Taken == this)
        {
            place.Taken = null;
        }
    }

    private sealed class Place
    {
        public T? Taken { get; set; }
    }
}
