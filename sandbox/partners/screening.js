// The fraud screening's collector. It gives the device an id, and calls back once the id can be read.
const id = crypto.randomUUID();
const heard = (callback) => setTimeout(callback, 100);
window._bcn = { dvc: { getTID: () => id, onSubmission: heard } };
