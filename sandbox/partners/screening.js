// The fraud screening's collector: it knows the device by an id, and tells it when somebody has asked to hear it.
const id = crypto.randomUUID();
const heard = (callback) => setTimeout(callback, 100);
window._bcn = { dvc: { getTID: () => id, onSubmission: heard } };
