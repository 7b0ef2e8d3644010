namespace Vellumbra;

/// <summary>A component that is told what touches the collider of its own object, on the layers that meet its layer.</summary>
public interface IContactListener
{
    /// <summary>Once for each new contact, also with what overlaps already when the collider is switched on. Whoever leaves and comes back is new.</summary>
    void ContactBegan(Collider other)
    {
    }

    /// <summary>In every contact step while the contact lasts, the first one included.</summary>
    void ContactLasts(Collider other)
    {
    }
}

/// <summary>A component that moves in the even steps of the contacts, before bodies are moved and new contacts are told.</summary>
public interface IContactStep
{
    /// <summary><see cref="Contacts.StepSeconds"/> of game time have passed.</summary>
    void ContactStep();
}
